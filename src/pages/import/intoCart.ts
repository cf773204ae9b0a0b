import { readList } from '@/base/json'
import { memberStorage } from '@/base/memberStorage'
import { inThisSession } from '@/base/session'
import { isUnderWay } from '@/base/underWay'
import { linesInCart, piecesOf, type Pieces } from '@/pages/goods/addToCart'
import { lineKey } from '@/pages/goods/lines'
import { taobao } from '@/pages/goods/market'
import { createAddition, type Added } from '@/services/createAddition'
import type { ApiResponse } from '@/services/envelope'
import { mallApi } from '@/services/mallApi'
import type { MallCartAddItem } from '@/services/mallApi/types'

/** One for all of them: what became of the last import is known before another one is sent, whatever that holds. */
const mark = 'cart import'
/** After so many refusals, and nothing taken, the reason is no single line's. */
const mostRefusals = 30

const add = createAddition({
  name: mark,
  look: async (pieces: Pieces) =>
    piecesOf((await linesInCart(taobao)).filter((line) => lineKey(line) in pieces)),
  keep: (held) => held,
  /** The keys of those that have come. */
  find(held, before: Pieces, pieces) {
    const keys = Object.keys(pieces)
    const there = keys.filter((key) => held[key] === (before[key] ?? 0) + pieces[key])
    // The others may still be on their way.
    const isAll = there.length === keys.length || !isUnderWay(mark)
    return there.length && isAll ? there : undefined
  },
})

/** Under this key lie those of the lines that were imported and not seen to be gone from our cart since. */
const importedKey = 'importedCartLines'
/** So many times lines have come into our cart: what was asked about it before does not know them. */
let arrivals = 0

export const importedLines = () => readList<string>(memberStorage.getItem(importedKey))
const keepImported = (keys: string[]) => memberStorage.setItem(importedKey, JSON.stringify(keys))

/** What our cart has no more, ordered or deleted, can be imported anew. */
export async function forgetGoneLines() {
  if (!importedLines().length) return
  const arrivalsBefore = arrivals
  const held = piecesOf(await inThisSession(linesInCart(taobao)))
  if (arrivals === arrivalsBefore) keepImported(importedLines().filter((key) => key in held))
}

export interface CartImport {
  refused: { line: MallCartAddItem; reply: ApiResponse }[]
  /** What kept the others from being sent. */
  end?: Added
}

/**
 * All at once. Where they are refused, halves of them are tried, and then halves of these: one that cannot be had keeps
 * none of the others out.
 */
async function putLines(lines: MallCartAddItem[]): Promise<CartImport> {
  const added = new Set<string>()
  const refused: CartImport['refused'] = []
  const groups = [lines]
  let refusals = 0
  while (groups.length) {
    const left = groups.shift()!.filter((line) => !added.has(lineKey(line)))
    if (!left.length) continue
    const end = await add(piecesOf(left), () =>
      mallApi.tbGlobalAddItemsToCart({ param: left }, { quiet: true }),
    )
    if (end.outcome === 'added' || end.outcome === 'earlier') {
      for (const key of end.found ?? left.map(lineKey)) added.add(key)
      arrivals++
      keepImported([...new Set([...importedLines(), ...added])])
      groups.unshift(left)
      continue
    }
    if (end.outcome !== 'refused' || (!added.size && ++refusals === mostRefusals)) return { refused, end }
    const half = Math.ceil(left.length / 2)
    if (half === left.length) refused.push({ line: left[0], reply: end.reply })
    else groups.push(left.slice(0, half), left.slice(half))
  }
  return { refused }
}

let latest: Promise<unknown> = Promise.resolve()

/** Puts lines into the member's cart. */
export function importIntoCart(lines: MallCartAddItem[]): Promise<CartImport> {
  // Who leaves an import that takes long may open it anew and choose the same.
  const result = inThisSession(latest).then(() =>
    putLines(lines.filter((line) => !importedLines().includes(lineKey(line)))),
  )
  latest = result.catch(() => {})
  return result
}
