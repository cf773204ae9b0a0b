import { useEffect, useState } from 'react'

/** Counts down the seconds until the next code can be requested. */
export function useCountdown() {
  const [secondsLeft, setSecondsLeft] = useState(0)
  const [end, setEnd] = useState(0)

  const isCounting = secondsLeft > 0

  useEffect(() => {
    if (!isCounting) return
    const timer = setInterval(() => {
      // Timers pause in the background, and the device's clock may be set back: the lower value is right.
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
