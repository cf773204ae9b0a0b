import { createHash } from 'node:crypto'

/** Returns a generator of numbers between 0 and 1, which always returns the same ones for the same text. */
export function seededRandom(text: string) {
  let calls = 0
  return () => createHash('sha1').update(`${text} ${calls++}`).digest().readUInt32LE() / 2 ** 32
}

interface Failure {
  kind: string
  /** Returns the log of the shortest case that fails in the same way. */
  shorten: () => Promise<string[]>
}

/**
 * Plays 300 random cases and returns the log of the first failure of each kind. `SEEDS=1-5000` plays more cases,
 * `SEEDS=35` a single one.
 */
export async function findFailures(play: (seed: number) => Promise<Failure | undefined>) {
  const [first, last = first] = (process.env.SEEDS ?? '1-300').split('-').map(Number)
  const found = new Map<string, string>()
  for (let seed = first; seed <= last; seed++) {
    const failure = await play(seed)
    if (!failure || found.has(failure.kind)) continue
    found.set(failure.kind, [`SEEDS=${seed}`, ...(await failure.shorten())].join('\n'))
  }
  return [...found.values()].join('\n\n')
}
