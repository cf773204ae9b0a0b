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

/**
 * One key for all imports: the outcome of the last one must be known before the next is sent, even with other lines.
 */
const mark = 'cart import'
/** If this many lines from all over the cart fail one by one, the error does not depend on the line. */
const sampleSize = 8
/** Its multiples modulo 1 spread the samples evenly, without hitting a pattern such as every other line. */
const goldenRatio = 0.618

const add = createIdempotentSubmit({
  key: mark,
  load: async (pieces: Pieces) =>
    piecesOf((await linesInCart(taobao)).filter((line) => lineKey(line) in pieces)),
  toSnapshot: (held) => held,
  /** Returns the keys of the lines that have arrived. */
  find(held, before: Pieces, pieces) {
    const keys = Object.keys(pieces)
    const there = keys.filter((key) => held[key] === (before[key] ?? 0) + pieces[key])
    // While the request is in flight, the missing lines may still arrive.
    const isAll = there.length === keys.length || !isInFlight(mark)
    return there.length && isAll ? there : undefined
  },
})

/** Storage key. The value lists the imported lines that are still in the app's cart, as far as known. */
const importedKey = 'importedCartLines'
/** Counts additions to the app's cart: a cart that was requested before the latest one is stale. */
let arrivals = 0

export const importedLines = () => parseList<string>(memberStorage.getItem(importedKey))
const keepImported = (keys: string[]) => memberStorage.setItem(importedKey, JSON.stringify(keys))

/** Forgets imported lines that have left the app's cart (ordered or deleted), so that they can be imported again. */
export async function forgetGoneLines() {
  if (!importedLines().length) return
  const arrivalsBefore = arrivals
  const held = piecesOf(await requireSameSession(linesInCart(taobao)))
  if (arrivals === arrivalsBefore) keepImported(importedLines().filter((key) => key in held))
}

export interface CartImport {
  refused: { line: MallCartAddItem; reply: ApiResponse }[]
  /** The result that stopped the import before all lines were sent. */
  end?: SubmitResult
}

/**
 * Adds all lines with one request. After an error response it retries with halves, and halves of these, so that an
 * unavailable line does not block the others.
 */
async function putLines(lines: MallCartAddItem[]): Promise<CartImport> {
  const added = new Set<string>()
  const refusals = new Map<MallCartAddItem, ApiResponse>()
  const isOpen = (line: MallCartAddItem) => !added.has(lineKey(line)) && !refusals.has(line)

  /** Adds some lines. Returns the result if that failed; the error of a single line is stored in `refusals` instead. */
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

  /** Adds the halves of some lines that failed together. */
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

/** Adds lines to the member's cart, except those already imported. */
export function importIntoCart(lines: MallCartAddItem[]): Promise<CartImport> {
  // Members may leave a long import, open it again and select the same lines: wait for the first one.
  const former = latest.isSameSession() ? latest.end : Promise.resolve()
  const result = requireSameSession(former).then(() =>
    putLines(lines.filter((line) => !importedLines().includes(lineKey(line)))),
  )
  latest = { isSameSession: createSessionCheck(), end: result.catch(() => {}) }
  return result
}
