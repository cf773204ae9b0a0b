import { createHash } from 'node:crypto'

/** Throws between 0 and 1 for tests that play many cases: the same ones for the same text. */
export function diceOf(text: string) {
  let throws = 0
  return () => createHash('sha1').update(`${text} ${throws++}`).digest().readUInt32LE() / 2 ** 32
}
