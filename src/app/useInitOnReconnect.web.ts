import { useEffect, useRef } from 'react'

/** Retries a start that failed offline, once the browser is online. */
export function useInitOnReconnect(start: () => void) {
  const latest = useRef(start)
  useEffect(() => {
    latest.current = start
  })

  useEffect(() => {
    if (navigator.onLine) return
    const run = () => latest.current()
    window.addEventListener('online', run, { once: true })
    return () => window.removeEventListener('online', run)
  }, [])
}
