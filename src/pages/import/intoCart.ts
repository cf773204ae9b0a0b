import { parseList } from '@/base/json'
import { memberStorage } from '@/base/memberStorage'
import { requireSameSession, createSessionCheck } from '@/base/session'
import { isInFlight } from '@/base/pendingRequests'
import { loadCartLines, countPieces, type Quantities } from '@/pages/goods/addToCart'
import { lineKey } from '@/pages/goods/lines'
import { taobao } from '@/pages/goods/market'
import { createIdempotentSubmit, type SubmitResult } from '@/services/createIdempotentSubmit'
import type { ApiResponse } from '@/services/response'
import { mallApi } from '@/services/mallApi'
import type { MallCartAddItem } from '@/services/mallApi/types'

/**
 * All imports share this key: the outcome of one import must be known before the next is sent, even if their lines
 * differ.
 */
const submitKey = 'cart import'
/**
 * Number of sample lines. If all of them get an error response, the error does not depend on the line, and the import
 * stops.
 */
const sampleSize = 8
/** Spreads the samples evenly over the cart, without hitting a pattern such as every other line. */
const goldenRatio = 0.618

const add = createIdempotentSubmit({
  key: submitKey,
  load: async (pieces: Quantities) =>
    countPieces((await loadCartLines(taobao)).filter((line) => lineKey(line) in pieces)),
  toSnapshot: (pieces) => pieces,
  /** Returns the keys of the lines that have arrived in the app's cart. */
  find(inCart, before: Quantities, pieces) {
    const keys = Object.keys(pieces)
    const arrived = keys.filter((key) => inCart[key] === (before[key] ?? 0) + pieces[key])
    // While the request is in flight, the missing lines may still arrive.
    const isComplete = arrived.length === keys.length || !isInFlight(submitKey)
    return arrived.length && isComplete ? arrived : undefined
  },
})

/** Storage key. The value lists the imported lines that are still in the app's cart, as far as known. */
const importedKey = 'importedCartLines'
/** Number of additions to the app's cart. A cart that was requested before the latest addition is stale. */
let additions = 0

export const importedLines = () => parseList<string>(memberStorage.getItem(importedKey))
const storeImportedLines = (keys: string[]) => memberStorage.setItem(importedKey, JSON.stringify(keys))

/** Forgets imported lines that have left the app's cart (ordered or deleted), so that they can be imported again. */
export async function removeGoneLines() {
  if (!importedLines().length) return
  const additionsBefore = additions
  const inCart = countPieces(await requireSameSession(loadCartLines(taobao)))
  if (additions === additionsBefore) storeImportedLines(importedLines().filter((key) => key in inCart))
}

export interface CartImport {
  rejected: { line: MallCartAddItem; reply: ApiResponse }[]
  /** The result that stopped the import before all lines were sent. */
  stoppedBy?: SubmitResult
}

/**
 * Adds all lines with one request. After an error response, splits the lines in half and retries, so that an
 * unavailable line does not block the others.
 */
async function addLines(lines: MallCartAddItem[]): Promise<CartImport> {
  const added = new Set<string>()
  const rejections = new Map<MallCartAddItem, ApiResponse>()
  const isPending = (line: MallCartAddItem) => !added.has(lineKey(line)) && !rejections.has(line)

  /**
   * Adds some lines with one request. Returns the result if the request failed, but stores the error response for a
   * single line in `rejections`.
   */
  async function addBatch(batch: MallCartAddItem[]): Promise<SubmitResult | undefined> {
    const remaining = batch.filter(isPending)
    if (!remaining.length) return undefined
    const result = await add(countPieces(remaining), () =>
      mallApi.tbGlobalAddItemsToCart({ param: remaining }, { quiet: true }),
    )
    if (result.outcome === 'added' || result.outcome === 'earlier') {
      for (const key of result.found ?? remaining.map(lineKey)) added.add(key)
      additions++
      storeImportedLines([...new Set([...importedLines(), ...added])])
      return addBatch(remaining)
    }
    if (result.outcome !== 'refused' || remaining.length > 1) return result
    rejections.set(remaining[0], result.reply)
    return undefined
  }

  /** Splits lines that failed together in half, and retries each half. */
  async function addHalves(batch: MallCartAddItem[]): Promise<SubmitResult | undefined> {
    const remaining = batch.filter(isPending)
    const half = Math.ceil(remaining.length / 2)
    for (const part of [remaining.slice(0, half), remaining.slice(half)]) {
      let result = await addBatch(part)
      if (result?.outcome === 'refused') result = await addHalves(part)
      if (result) return result
    }
  }

  async function addAll() {
    const resultOfAll = await addBatch(lines)
    if (resultOfAll?.outcome !== 'refused') return resultOfAll
    if (lines.length > sampleSize) {
      for (let place = 0; place < sampleSize && !added.size; place++) {
        const result = await addBatch([lines[Math.floor(((place * goldenRatio) % 1) * lines.length)]])
        if (result) return result
      }
      if (!added.size) return resultOfAll
    }
    return addHalves(lines)
  }

  const stoppedBy = await addAll()
  const rejected = lines.flatMap((line) => {
    const reply = rejections.get(line)
    return reply ? { line, reply } : []
  })
  return { rejected, stoppedBy }
}

let lastImport = { isSameSession: createSessionCheck(), end: Promise.resolve<unknown>(undefined) }

/** Adds lines to the member's cart, except those already imported. */
export function importIntoCart(lines: MallCartAddItem[]): Promise<CartImport> {
  // Members may leave a long import, open it again and select the same lines: wait for the earlier import.
  const previous = lastImport.isSameSession() ? lastImport.end : Promise.resolve()
  const result = requireSameSession(previous).then(() =>
    addLines(lines.filter((line) => !importedLines().includes(lineKey(line)))),
  )
  lastImport = { isSameSession: createSessionCheck(), end: result.catch(() => {}) }
  return result
}
