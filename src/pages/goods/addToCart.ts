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

/** Lines that are being added to the cart. A second tap that would add the same lines is ignored. */
const inFlight = new Set<string>()

const defaultPageSize = 300

/** Loads the member's cart; by default, only its first 300 lines. */
export const loadCart = (
  { origin }: Pick<Market, 'origin'>,
  settings?: RequestOptions,
  pageSize: Amount = defaultPageSize,
) => mallApi.tbGlobalItemsToCartList({ param: { pageNo: 0, origin, pageSize: String(pageSize) } }, settings)

/** Loads all lines of the cart, to check which goods are in it. */
export async function loadCartLines(market: Pick<Market, 'origin'>): Promise<MallCartLine[]> {
  const settings = { untranslated: true, quiet: true }
  const { dataList = [], totalRecord = 0 } = unwrapData(await loadCart(market, settings)) ?? {}
  if (Number(totalRecord) <= defaultPageSize) return dataList
  return unwrapData(await loadCart(market, settings, totalRecord))?.dataList ?? []
}

/** Quantity of each line, by `lineKey`. */
export type Quantities = Record<string, number>

export function countPieces(
  lines: (Pick<MallCartAddItem, 'itemId' | 'itemSkuId'> & { quantity: Amount })[],
): Quantities {
  const pieces: Quantities = {}
  for (const line of lines) pieces[lineKey(line)] = (pieces[lineKey(line)] ?? 0) + Number(line.quantity)
  return pieces
}

const add = createIdempotentSubmit({
  key: ({ pieces }: { origin: Market['origin']; pieces: Quantities }) => `cart ${Object.keys(pieces).join()}`,
  load: async ({ origin, pieces }) =>
    countPieces((await loadCartLines({ origin })).filter((line) => lineKey(line) in pieces)),
  toSnapshot: (current) => current,
  find: (current, before: Quantities, { pieces }) =>
    Object.entries(pieces).every(([key, added]) => current[key] === (before[key] ?? 0) + added) || undefined,
})

/** Adds lines to the member's cart exactly once, without showing a message. */
export const addToCartQuietly = (lines: MallCartAddItem[], { origin }: Pick<Market, 'origin'>) =>
  add({ origin, pieces: countPieces(lines) }, () =>
    mallApi.tbGlobalAddItemsToCart({ param: lines }, { quiet: true }),
  )

/** Adds lines to the member's cart and shows the result. Returns whether they were added. */
export async function addToCart(
  lines: MallCartAddItem[],
  market: Pick<Market, 'origin' | 'cartRoute'>,
): Promise<boolean> {
  const key = JSON.stringify(lines)
  if (inFlight.has(key)) return false
  inFlight.add(key)
  const result = await addToCartQuietly(lines, market)
  inFlight.delete(key)
  const openRecords = () => navigationService.navigate(market.cartRoute)
  const isAdded = showSubmitResult(result, { errorKey: 'common.orderFailed', titleKey: '', openRecords })
  if (isAdded) showToast($t('common.addToCartSuccess'))
  return isAdded
}
