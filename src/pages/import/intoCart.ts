import { parseList } from '@/base/json'
import { memberStorage } from '@/base/memberStorage'
import { requireSameSession, createSessionCheck } from '@/base/session'
import { isInFlight } from '@/base/pendingRequests'
import { linesInCart, piecesOf, type Pieces } from '@/pages/goods/addToCart'
import { lineKey } from '@/pages/goods/lines'
import { taobao } from '@/pages/goods/market'
import { createIdempotentSubmit, type SubmitResult } from '@/services/createIdempotentSubmit'
import type { ApiResponse } from '@/services/response'
import { mallApi } from '@/services/mallApi'
import type { MallCartAddItem } from '@/services/mallApi/types'

/** One for all of them: what became of the last import is known before another one is sent, whatever that holds. */
const mark = 'cart import'
/** Where so many lines from all over a cart are refused one by one, the reason is no single line's. */
const sampleSize = 8
/** Its multiples lie all over a cart, and miss the rhythm of whatever comes in turn there. */
const goldenRatio = 0.618

const add = createIdempotentSubmit({
  key: mark,
  load: async (pieces: Pieces) =>
    piecesOf((await linesInCart(taobao)).filter((line) => lineKey(line) in pieces)),
  toSnapshot: (held) => held,
  /** The keys of those that have come. */
  find(held, before: Pieces, pieces) {
    const keys = Object.keys(pieces)
    const there = keys.filter((key) => held[key] === (before[key] ?? 0) + pieces[key])
    // The others may still be on their way.
    const isAll = there.length === keys.length || !isInFlight(mark)
    return there.length && isAll ? there : undefined
  },
})

/** Under this key lie those of the lines that were imported and not seen to be gone from our cart since. */
const importedKey = 'importedCartLines'
/** So many times lines have come into our cart: what was asked about it before does not know them. */
let arrivals = 0

export const importedLines = () => parseList<string>(memberStorage.getItem(importedKey))
const keepImported = (keys: string[]) => memberStorage.setItem(importedKey, JSON.stringify(keys))

/** What our cart has no more, ordered or deleted, can be imported anew. */
export async function forgetGoneLines() {
  if (!importedLines().length) return
  const arrivalsBefore = arrivals
  const held = piecesOf(await requireSameSession(linesInCart(taobao)))
  if (arrivals === arrivalsBefore) keepImported(importedLines().filter((key) => key in held))
}

export interface CartImport {
  refused: { line: MallCartAddItem; reply: ApiResponse }[]
  /** What kept the others from being sent. */
  end?: SubmitResult
}

/**
 * All at once. Where they are refused, halves of them are tried, and halves of these: one that cannot be had keeps none of
 * the others out.
 */
async function putLines(lines: MallCartAddItem[]): Promise<CartImport> {
  const added = new Set<string>()
  const refusals = new Map<MallCartAddItem, ApiResponse>()
  const isOpen = (line: MallCartAddItem) => !added.has(lineKey(line)) && !refusals.has(line)

  /** What keeps these lines out together: a line that is refused by itself is settled. */
  async function put(some: MallCartAddItem[]): Promise<SubmitResult | undefined> {
    const left = some.filter(isOpen)
    if (!left.length) return undefined
    const end = await add(piecesOf(left), () =>
      mallApi.tbGlobalAddItemsToCart({ param: left }, { quiet: true }),
    )
    if (end.outcome === 'added' || end.outcome === 'earlier') {
      for (const key of end.found ?? left.map(lineKey)) added.add(key)
      arrivals++
      keepImported([...new Set([...importedLines(), ...added])])
      return put(left)
    }
    if (end.outcome !== 'refused' || left.length > 1) return end
    refusals.set(left[0], end.reply)
    return undefined
  }

  /** For lines that are refused together. */
  async function putHalves(some: MallCartAddItem[]): Promise<SubmitResult | undefined> {
    const left = some.filter(isOpen)
    const half = Math.ceil(left.length / 2)
    for (const part of [left.slice(0, half), left.slice(half)]) {
      let end = await put(part)
      if (end?.outcome === 'refused') end = await putHalves(part)
      if (end) return end
    }
  }

  async function putAll() {
    const end = await put(lines)
    if (end?.outcome !== 'refused') return end
    if (lines.length > sampleSize) {
      for (let place = 0; place < sampleSize && !added.size; place++) {
        const endOfOne = await put([lines[Math.floor(((place * goldenRatio) % 1) * lines.length)]])
        if (endOfOne) return endOfOne
      }
      if (!added.size) return end
    }
    return putHalves(lines)
  }

  const end = await putAll()
  const refused = lines.flatMap((line) => {
    const reply = refusals.get(line)
    return reply ? { line, reply } : []
  })
  return { refused, end }
}

let latest = { isSameSession: createSessionCheck(), end: Promise.resolve<unknown>(undefined) }

/** Puts lines into the member's cart. */
export function importIntoCart(lines: MallCartAddItem[]): Promise<CartImport> {
  // Who leaves an import that takes long may open it anew and choose the same.
  const former = latest.isSameSession() ? latest.end : Promise.resolve()
  const result = requireSameSession(former).then(() =>
    putLines(lines.filter((line) => !importedLines().includes(lineKey(line)))),
  )
  latest = { isSameSession: createSessionCheck(), end: result.catch(() => {}) }
  return result
}
