import { useRef, useState } from 'react'

/**
 * Lets one piece of work run at a time: `const [busy, run] = useBusy()`. Presses while it runs do nothing, also
 * the second one of a double tap, which comes before the button is drawn as busy.
 */
export function useBusy(): [busy: boolean, run: (work: () => Promise<unknown>) => Promise<void>] {
  const running = useRef(false)
  const [busy, setBusy] = useState(false)

  async function run(work: () => Promise<unknown>) {
    if (running.current) return
    running.current = true
    setBusy(true)
    try {
      await work()
    } finally {
      running.current = false
      setBusy(false)
    }
  }
  return [busy, run]
}
