import { useRef, useState } from 'react'

import { SessionChangedError } from '@/base/session'
import { timeLeft } from '@/base/timeLeft'

import { doubleTapMs } from './overlays/overlayStack'

/**
 * Runs one task at a time: `const [busy, run] = useBusy()`. Presses during a task are ignored, and so is the second tap
 * of a double tap, which may come before the button is rendered as busy or after a quick response.
 */
export function useBusy(): [busy: boolean, run: (work: () => Promise<unknown>) => Promise<void>] {
  const running = useRef(false)
  const [busy, setBusy] = useState(false)

  async function run(work: () => Promise<unknown>) {
    if (running.current) return
    running.current = true
    setBusy(true)
    const since = Date.now()
    // Whether the task took any time. After a validation that fails at once, the next press is a new attempt.
    let hasWaited = false
    const wait = setTimeout(() => (hasWaited = true))
    const end = () => {
      running.current = false
      setBusy(false)
    }
    try {
      await work()
    } catch (error) {
      // Another member has signed in since: don't show them the result.
      if (!(error instanceof SessionChangedError)) throw error
    } finally {
      clearTimeout(wait)
      const rest = hasWaited ? timeLeft(doubleTapMs, since) : 0
      if (rest > 0) setTimeout(end, rest)
      else end()
    }
  }
  return [busy, run]
}
