import { memberStorage } from './memberStorage'

// Requests that move the member's money, until their answers are there. A page that was reloaded meanwhile, or a
// screen that was left and opened again, finds them here and waits for what becomes of them.

interface Sent {
  at: number
  note?: unknown
}

const key = 'moneyUnderWay'
/** After that no answer is to be expected. */
const longest = 30_000
const lookAgain = 2000

function readAll(): Record<string, Sent | undefined> {
  try {
    return JSON.parse(memberStorage.getItem(key) ?? '{}') ?? {}
  } catch {
    return {}
  }
}

const write = (all: object) => memberStorage.setItem(key, JSON.stringify(all))

export const markSent = (name: string, note?: unknown) =>
  write({ ...readAll(), [name]: { at: Date.now(), note } })

export const markAnswered = (name: string) => write({ ...readAll(), [name]: undefined })

export function findUnderWay<Note>(name: string): { note: Note } | undefined {
  const sent = readAll()[name]
  return sent && Date.now() - sent.at < longest ? { note: sent.note as Note } : undefined
}

/** Looks at once, and again while the request is on its way and nothing has come of it. */
export async function lookUntilAnswered<Found>(name: string, look: () => Promise<Found>): Promise<Found> {
  for (;;) {
    const isUnderWay = Boolean(findUnderWay(name))
    const found = await look()
    if (found !== false || !isUnderWay) return found
    await new Promise((goOn) => setTimeout(goOn, lookAgain))
  }
}
