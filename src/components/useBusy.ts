import { useRef, useState } from 'react'

import { SessionChangedError } from '@/base/session'
import { timeLeft } from '@/base/timeLeft'

import { doubleTapMs } from './overlays/overlayStack'

/**
 * Lets one piece of work run at a time: `const [busy, run] = useBusy()`. Presses while it runs do nothing, also
 * the second one of a double tap: it may come before the button is drawn as busy, and after a quick answer.
 */
export function useBusy(): [busy: boolean, run: (work: () => Promise<unknown>) => Promise<void>] {
  const running = useRef(false)
  const [busy, setBusy] = useState(false)

  async function run(work: () => Promise<unknown>) {
    if (running.current) return
    running.current = true
    setBusy(true)
    const since = Date.now()
    // A check that refuses at once has waited for nothing: the next press is a new try.
    let hasWaited = false
    const wait = setTimeout(() => (hasWaited = true))
    const end = () => {
      running.current = false
      setBusy(false)
    }
    try {
      await work()
    } catch (error) {
      // It ended with the session of the member who had begun it; there is nothing to tell whoever is here now.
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
