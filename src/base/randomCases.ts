import { createHash } from 'node:crypto'

/** Returns a random number generator (0 to 1) that repeats the same sequence for the same text. */
export function seededRandom(text: string) {
  let calls = 0
  return () => createHash('sha1').update(`${text} ${calls++}`).digest().readUInt32LE() / 2 ** 32
}

interface Failure {
  kind: string
  /** Returns the log of the shortest case with the same failure. */
  shorten: () => Promise<string[]>
}

/**
 * Runs 300 random cases and returns the log of the first failure of each kind. `SEEDS=1-5000` runs more cases,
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
