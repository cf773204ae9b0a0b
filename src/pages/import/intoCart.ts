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
/** So many lines are refused one by one before the reason is taken to lie elsewhere. */
const mostRefused = 5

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

export interface CartImport {
  /** Keys of the lines that lie in our cart now. */
  added: string[]
  refused: { line: MallCartAddItem; reply: ApiResponse }[]
  /** What kept the others from being sent. */
  end?: Added
}

/**
 * Puts lines into the member's cart, all at once. Where they are refused, halves of them are tried, and halves of these:
 * one that cannot be had keeps none of the others out.
 */
export async function importIntoCart(lines: MallCartAddItem[]): Promise<CartImport> {
  const added = new Set<string>()
  const refused: CartImport['refused'] = []

  async function put(some: MallCartAddItem[]): Promise<Added | undefined> {
    const left = some.filter((line) => !added.has(lineKey(line)))
    if (!left.length) return undefined
    const result = await add(piecesOf(left), () =>
      mallApi.tbGlobalAddItemsToCart({ param: left }, { quiet: true }),
    )
    if (result.outcome === 'added' || result.outcome === 'earlier') {
      for (const key of result.found ?? left.map(lineKey)) added.add(key)
      return put(left)
    }
    if (result.outcome !== 'refused') return result
    if (!added.size && refused.length === mostRefused) return result
    if (left.length === 1) {
      refused.push({ line: left[0], reply: result.reply })
      return undefined
    }
    const half = Math.ceil(left.length / 2)
    return (await put(left.slice(0, half))) ?? put(left.slice(half))
  }
  const end = await put(lines)
  return { added: [...added], refused, end }
}
