import { useEffect, useState } from 'react'

/** Whole seconds until a next message may be asked for; 0 when it may be now. */
export function useCountdown() {
  const [secondsLeft, setSecondsLeft] = useState(0)
  const [end, setEnd] = useState(0)

  useEffect(() => {
    if (!end) return
    // Counted from the clock: timers stand still while the app is in the background.
    const timer = setInterval(() => {
      const left = Math.max(0, Math.round((end - Date.now()) / 1000))
      setSecondsLeft(left)
      if (!left) clearInterval(timer)
    }, 1000)
    return () => clearInterval(timer)
  }, [end])

  const start = (seconds = 60) => {
    setSecondsLeft(seconds)
    setEnd(Date.now() + seconds * 1000)
  }
  return { secondsLeft, start }
}
