import { useEffect, useRef } from 'react'

/** Runs the start once more when the network comes back after a start without it. */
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
