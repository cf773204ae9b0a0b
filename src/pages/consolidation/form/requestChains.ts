/**
 * The result of a request or a wait, nothing after a failure. It never comes back to a run that has been
 * overtaken: an old answer must not write over a newer choice.
 */
export type Step = <Result>(work: Promise<Result>) => Promise<Result | undefined>

interface Run {
  leave: () => void
}

/**
 * Chains of requests of several kinds, of which only the newest of each kind goes on. The kinds stand in the
 * order in which they follow from each other: a new run makes those of the later kinds pointless, too.
 */
export function createRequestChains<Kind extends string>(kinds: readonly Kind[], onChange: () => void) {
  const running = new Map<Kind, Run>()
  let failed: Kind | undefined

  function drop(kind: Kind) {
    for (const later of kinds.slice(kinds.indexOf(kind))) {
      running.get(later)?.leave()
      running.delete(later)
      if (failed === later) failed = undefined
    }
  }

  /** What follows from a failure is done again with it, whichever of them came first. */
  const fail = (kind: Kind) => {
    if (!failed || kinds.indexOf(kind) < kinds.indexOf(failed)) failed = kind
  }

  /** Resolves when the work is done or overtaken. */
  function start(kind: Kind, work: (step: Step) => Promise<void>): Promise<void> {
    return new Promise((leave) => {
      drop(kind)
      const run = { leave }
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
          leave()
        })
    })
  }

  /** Ends what runs from this kind on. */
  function stop(kind: Kind) {
    drop(kind)
    onChange()
  }

  return {
    start,
    stop,
    fail,
    /** The kind that lacks an answer since its newest run. */
    failedKind: () => failed,
    isRunning: (...asked: Kind[]) => asked.some((kind) => running.has(kind)),
  }
}
