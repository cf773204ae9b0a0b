import { useEffect, useRef } from 'react'

/** Repeats a start that failed offline once there is a connection. */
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
