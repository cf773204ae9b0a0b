/**
 * Waits for a request or a delay; resolves to `undefined` after an error. Never resolves if a newer run has started, so
 * that a stale response can't overwrite newer data.
 */
export type Step = <Result>(work: Promise<Result>) => Promise<Result | undefined>

interface Run {
  resolve: () => void
}

/**
 * Runs chains of requests, at most one of each kind. Each kind depends on the kinds before it, so a new run also
 * cancels the runs of later kinds.
 */
export function createRequestChains<Kind extends string>(kinds: readonly Kind[], onChange: () => void) {
  const running = new Map<Kind, Run>()
  let failed: Kind | undefined

  function cancel(kind: Kind) {
    for (const later of kinds.slice(kinds.indexOf(kind))) {
      running.get(later)?.resolve()
      running.delete(later)
      if (failed === later) failed = undefined
    }
  }

  /** Remembers only the earliest kind that failed, since a retry also repeats the later ones. */
  const fail = (kind: Kind) => {
    if (!failed || kinds.indexOf(kind) < kinds.indexOf(failed)) failed = kind
  }

  /** Resolves when the work is done or cancelled. */
  function start(kind: Kind, work: (step: Step) => Promise<void>): Promise<void> {
    return new Promise((resolve) => {
      cancel(kind)
      const run = { resolve }
      running.set(kind, run)
      onChange()
      const step: Step = async (request) => {
        const result = await request.catch((error) => {
          console.warn(`Consolidation form, ${kind}:`, String(error))
          if (running.get(kind) === run) fail(kind)
          return undefined
        })
        return running.get(kind) === run ? result : new Promise<never>(() => {})
      }
      work(step)
        .catch((error) => console.error(`Consolidation form, ${kind}:`, error))
        .finally(() => {
          if (running.get(kind) !== run) return
          running.delete(kind)
          onChange()
          resolve()
        })
    })
  }

  /** Cancels the runs of this kind and of later ones. */
  function stop(kind: Kind) {
    cancel(kind)
    onChange()
  }

  return {
    start,
    stop,
    fail,
    /** The earliest kind that has failed since its last run. */
    failedKind: () => failed,
    isRunning: (...queried: Kind[]) => queried.some((kind) => running.has(kind)),
  }
}
