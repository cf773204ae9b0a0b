import { createHash } from 'node:crypto'

/** Throws between 0 and 1 for tests that play many cases: the same ones for the same text. */
export function seededRandom(text: string) {
  let throws = 0
  return () => createHash('sha1').update(`${text} ${throws++}`).digest().readUInt32LE() / 2 ** 32
}

interface Failure {
  kind: string
  /** What happens in the shortest case of its kind. */
  shorten: () => Promise<string[]>
}

/** What the first failure of each kind shows among 300 cases: `SEEDS=1-5000` plays more, `SEEDS=35` one of them again. */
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
