import { useEffect, useState } from 'react'

/** Whole seconds until a next message may be asked for; 0 when it may be now. */
export function useCountdown() {
  const [secondsLeft, setSecondsLeft] = useState(0)
  const [end, setEnd] = useState(0)

  const isCounting = secondsLeft > 0

  useEffect(() => {
    if (!isCounting) return
    const timer = setInterval(() => {
      // Timers stand still while the app is in the background, and the device may put its clock back.
      const byClock = Math.round((end - Date.now()) / 1000)
      setSecondsLeft((last) => Math.max(0, Math.min(byClock, last - 1)))
    }, 1000)
    return () => clearInterval(timer)
  }, [end, isCounting])

  const start = (seconds = 60) => {
    setSecondsLeft(seconds)
    setEnd(Date.now() + seconds * 1000)
  }
  return { secondsLeft, start }
}
