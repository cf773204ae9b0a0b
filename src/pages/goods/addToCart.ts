import { $t } from '@/i18n/language'
import { createIdempotentSubmit } from '@/services/createIdempotentSubmit'
import { unwrapData } from '@/services/response'
import type { Amount } from '@/services/mainApi/types'
import { mallApi } from '@/services/mallApi'
import type { MallCartAddItem, MallCartLine } from '@/services/mallApi/types'
import type { RequestOptions } from '@/services/operation'
import { showToast } from '@/utils/messages'
import { navigationService } from '@/utils/navigationService'
import { showSubmitResult } from '@/utils/showSubmitResult'

import { lineKey } from './lines'
import type { Market } from './market'

/** What is on its way into the cart: a second tap does not put it there twice. */
const underWay = new Set<string>()

const usualCart = 300

/** The member's cart as it is now; of a very long one, its first lines. */
export const loadCart = (
  { origin }: Pick<Market, 'origin'>,
  settings?: RequestOptions,
  pageSize: Amount = usualCart,
) => mallApi.tbGlobalItemsToCartList({ param: { pageNo: 0, origin, pageSize: String(pageSize) } }, settings)

/** All that lies in the cart, however long that is, for who looks whether something is there. */
export async function linesInCart(market: Pick<Market, 'origin'>): Promise<MallCartLine[]> {
  const settings = { untranslated: true, quiet: true }
  const { dataList = [], totalRecord = 0 } = unwrapData(await loadCart(market, settings)) ?? {}
  if (Number(totalRecord) <= usualCart) return dataList
  return unwrapData(await loadCart(market, settings, totalRecord))?.dataList ?? []
}

/** How many there are of each line, by `lineKey`. */
export type Pieces = Record<string, number>

export function piecesOf(
  lines: (Pick<MallCartAddItem, 'itemId' | 'itemSkuId'> & { quantity: Amount })[],
): Pieces {
  const pieces: Pieces = {}
  for (const line of lines) pieces[lineKey(line)] = (pieces[lineKey(line)] ?? 0) + Number(line.quantity)
  return pieces
}

const add = createIdempotentSubmit({
  key: ({ pieces }: { origin: Market['origin']; pieces: Pieces }) => `cart ${Object.keys(pieces).join()}`,
  load: async ({ origin, pieces }) =>
    piecesOf((await linesInCart({ origin })).filter((line) => lineKey(line) in pieces)),
  toSnapshot: (held) => held,
  find: (held, before: Pieces, { pieces }) =>
    Object.entries(pieces).every(([key, added]) => held[key] === (before[key] ?? 0) + added) || undefined,
})

/** Puts lines into the member's cart, without a word. */
export const putIntoCart = (lines: MallCartAddItem[], { origin }: Pick<Market, 'origin'>) =>
  add({ origin, pieces: piecesOf(lines) }, () =>
    mallApi.tbGlobalAddItemsToCart({ param: lines }, { quiet: true }),
  )

/** The same, and says how that went; true when they lie there. */
export async function addToCart(
  lines: MallCartAddItem[],
  market: Pick<Market, 'origin' | 'cartRoute'>,
): Promise<boolean> {
  const load = JSON.stringify(lines)
  if (underWay.has(load)) return false
  underWay.add(load)
  const result = await putIntoCart(lines, market)
  underWay.delete(load)
  const openRecords = () => navigationService.navigate(market.cartRoute)
  const isThere = showSubmitResult(result, { refused: 'common.orderFailed', title: '', openRecords })
  if (isThere) showToast($t('common.addToCartSuccess'))
  return isThere
}
