import { createState } from '@/base/listeners'
import { createRaceGuard } from '@/base/raceGuard'
import { createSessionCheck } from '@/base/session'
import { cartPreviewWarehouse, siteConfigs } from '@/config/site'
import { $t } from '@/i18n/language'
import { purchaseAddress } from '@/pages/goods/address'
import { loadCart, addToCartQuietly } from '@/pages/goods/addToCart'
import {
  openCheckout,
  groupByShop,
  lineKey,
  parseCartLine,
  type CartShopGroup,
  type PurchaseLine,
} from '@/pages/goods/lines'
import type { Market } from '@/pages/goods/market'
import { isPriced, type OrderPreview } from '@/pages/goods/preview'
import { unwrapData, type PageListResult } from '@/services/response'
import { retryOnce } from '@/services/retryOnce'
import { mallApi } from '@/services/mallApi'
import type { MallCartAddItem, MallCartLine } from '@/services/mallApi/types'
import { sendOrVerify } from '@/services/sendOrVerify'
import { getTransfersTextByKey } from '@/services/translation'
import { showError } from '@/utils/errors'
import { showAlert, showToast } from '@/utils/messages'
import { showSubmitResult } from '@/utils/showSubmitResult'

import { calculatePrices, unitPrice, type PieceRates } from './cartPrices'

const previewDelayMs = 300
const maxParallelLoads = 6

/** The selected lines by `lineKey`, in the order in which the member has selected them. */
export type Selection = Record<string, PurchaseLine>

export interface CartState {
  shops: CartShopGroup<PurchaseLine>[]
  /**
   * Number of lines in the cart, or `undefined` while it is unknown. `shops` contains only the first ones of a very
   * long cart.
   */
  count?: number
  isLoading: boolean
  /** Error of the latest load. */
  failure?: unknown
  selected: Selection
  /** Price of the selected lines. An empty object while it is unknown. */
  preview: OrderPreview
  /**
   * State of `preview`. "due": the price will load when the member stops selecting; until it has loaded, `preview` is
   * empty.
   */
  pricing: 'done' | 'due' | 'running'
  /** Whether quantity updates are in flight. */
  isChanging: boolean
  rates?: PieceRates
}

const isTicked = ({ selected }: CartState, lines: PurchaseLine[]) =>
  lines.length > 0 && lines.every((line) => lineKey(line) in selected)

export const isAllTicked = (state: CartState) =>
  isTicked(
    state,
    state.shops.flatMap(({ goods }) => goods),
  )

/** Returns the price of the selected lines, or `undefined` while it is unknown. */
export const knownPrice = ({ pricing, preview, selected }: CartState): OrderPreview | undefined =>
  pricing === 'done' && (isPriced(preview) || !Object.keys(selected).length) ? preview : undefined

/**
 * Returns the unit price of a line in fen, or `undefined` while it is unknown. Selected lines of the same item count
 * together for its quantity discount.
 */
export const shownPrice = ({ selected, rates }: CartState, line: PurchaseLine) =>
  unitPrice(line, lineKey(line) in selected ? Object.values(selected) : [line], rates)

/**
 * Items without variants all have the SKU "0". The back end changes and deletes lines by SKU only, so it may change the
 * wrong item.
 */
const hasSharedSku = ({ itemSkuId }: Pick<PurchaseLine, 'itemSkuId'>) => String(itemSkuId) === '0'

/** Converts a line so that it can be added to the cart again. */
const toNewLine = (line: PurchaseLine): MallCartAddItem => {
  const { itemId, itemSkuId, title, image, specsInfo, shopNick, shopId, quantity, price, origin } = line
  return { itemId, itemSkuId, title, image, specsInfo, shopNick, shopId, quantity, price, origin }
}

/** Returns a key that changes whenever the price of a selection may change. */
const priceKey = (selected: Selection) =>
  JSON.stringify(Object.entries(selected).map(([key, { quantity, price }]) => [key, quantity, price]))

/**
 * State and rules of the member's cart on one marketplace. Only the selected lines are ordered or deleted, with the
 * quantities on screen.
 */
export function createCart(market: Market) {
  const { state, patch, get, subscribe } = createState<CartState>({
    shops: [],
    isLoading: false,
    selected: {},
    preview: {},
    pricing: 'done',
    isChanging: false,
    rates: market.priceByPieces && {},
  })

  let isOpen = false
  const startLoad = createRaceGuard()
  const startPreview = createRaceGuard()
  let timer: ReturnType<typeof setTimeout> | undefined
  let changeQueue = Promise.resolve()
  let pendingChanges = 0
  /** The latest quantity that the member has entered, by line. */
  const newQuantities = new Map<string, number>()
  const missingRates = new Set<PurchaseLine['itemId']>()
  let isLoadingRates = false
  /** Lines that a deletion may have removed by mistake. The next load shows whether they are still there. */
  let maybeRemoved: PurchaseLine[] = []

  async function loadPreview() {
    const isLatest = startPreview()
    patch({ pricing: 'running' })
    const lines = Object.values(state.selected)
    const preview = await market
      .preview(lines, purchaseAddress(cartPreviewWarehouse))
      .catch((error): OrderPreview => {
        if (isLatest()) showError(error)
        return {}
      })
    if (isLatest()) patch({ preview, pricing: 'done' })
  }

  function select(selected: Selection) {
    clearTimeout(timer)
    // Drops a price request in flight: it was sent for other lines.
    startPreview()
    const lines = Object.values(selected)
    if (!lines.length) return patch({ selected, preview: {}, pricing: 'done' })
    if (siteConfigs.isDisabledPreviewOrderPrice) {
      return patch({ selected, preview: calculatePrices(lines, state.rates), pricing: 'done' })
    }
    patch({ selected, preview: {}, pricing: 'due' })
    timer = setTimeout(loadPreview, previewDelayMs)
  }

  function toggle(lines: PurchaseLine[]) {
    const selected = { ...state.selected }
    const isOn = isTicked(state, lines)
    for (const line of lines) {
      if (isOn) delete selected[lineKey(line)]
      else selected[lineKey(line)] ??= line
    }
    select(selected)
    loadTickedRates()
  }

  /** Updates the lines. Selected lines that are no longer in the cart are deselected. */
  function show(lines: PurchaseLine[], count?: number) {
    const shops = groupByShop(lines)
    const listed = new Map(shops.flatMap(({ goods }) => goods.map((line) => [lineKey(line), line])))
    const selected = Object.fromEntries(
      Object.keys(state.selected).flatMap((key) => (listed.has(key) ? [[key, listed.get(key)!]] : [])),
    )
    patch({ shops, count, isLoading: false, failure: undefined })
    if (priceKey(selected) === priceKey(state.selected)) patch({ selected })
    else select(selected)
  }

  /**
   * Loads the quantity discounts of these lines. Only a few at a time, so that hundreds of requests don't delay those
   * that the member is waiting for.
   */
  async function loadRates(lines: PurchaseLine[]) {
    if (!state.rates) return
    for (const { itemId } of lines) if (!state.rates[itemId]) missingRates.add(itemId)
    if (isLoadingRates) return
    isLoadingRates = true
    while (isOpen && missingRates.size) {
      // Starts with the items that were requested last: their lines are visible.
      const itemIds = [...missingRates].slice(-maxParallelLoads)
      itemIds.forEach((itemId) => missingRates.delete(itemId))
      const results = await Promise.all(
        itemIds.map(async (itemId) => [itemId, await market.priceByPieces?.(itemId).catch(() => undefined)]),
      )
      const found = results.filter(([, rate]) => rate)
      if (!found.length) continue
      patch({ rates: { ...state.rates, ...Object.fromEntries(found) } })
      if (siteConfigs.isDisabledPreviewOrderPrice) select(state.selected)
    }
    isLoadingRates = false
  }

  /** In a shop without price previews, the total needs the quantity discounts of all selected lines. */
  const loadTickedRates = () => {
    if (siteConfigs.isDisabledPreviewOrderPrice) void loadRates(Object.values(state.selected))
  }

  const fetchCart = () => loadCart(market)
  const parseLines = (cart?: PageListResult<MallCartLine>) =>
    (cart?.dataList ?? []).map((line) => parseCartLine(line, market))

  /** Adds lines to the cart again that a deletion has removed by mistake. Returns whether any were added. */
  async function restoreLines(lines: PurchaseLine[]): Promise<boolean> {
    const listed = new Set(lines.map(lineKey))
    const lost = maybeRemoved.filter((line) => !listed.has(lineKey(line)))
    maybeRemoved = []
    if (!lost.length) return false
    const result = await addToCartQuietly(lost.map(toNewLine), market)
    if (showSubmitResult(result, { errorKey: 'cart.operationFailed' })) return true
    if (result.outcome !== 'refused') maybeRemoved = lost
    return false
  }

  /** With `afterWrite`, a load in flight is replaced: its response may be from before the write. */
  async function load({ afterWrite = false } = {}) {
    isOpen = true
    if (state.isLoading && !afterWrite) return
    const isLatest = startLoad()
    patch({ isLoading: true })
    const reply = await retryOnce((options) => loadCart(market, options)).catch((failure) => ({
      success: false,
      failure,
      data: undefined,
    }))
    if (!isLatest()) return
    const { success, data } = reply
    if (success) {
      const lines = parseLines(data)
      if (await restoreLines(lines)) return load({ afterWrite: true })
      if (!isLatest()) return
      show(lines, Number(data?.totalRecord ?? 0))
      return loadTickedRates()
    }
    patch({ count: undefined, isLoading: false, failure: 'failure' in reply ? reply.failure : reply })
  }

  async function change(line: PurchaseLine, quantity: number) {
    const key = lineKey(line)
    const param = { dealerItemSkuId: line.itemSkuId, quantity }
    const isDone = async () => {
      const { data } = await fetchCart()
      return Boolean(data?.dataList?.some((one) => lineKey(one) === key && Number(one.quantity) === quantity))
    }
    try {
      const { success, msg } = await sendOrVerify(
        () => mallApi.tbGlobalItemsInCartModify({ param }, { quiet: true }),
        isDone,
      )
      if (!success) {
        showAlert($t('common.tip'), getTransfersTextByKey(msg) || $t('cart.operationFailed'))
        // Reloads the cart: the line may have been changed or bought on another device.
        return await load({ afterWrite: true })
      }
      patch({
        shops: state.shops.map((shop) => ({
          ...shop,
          goods: shop.goods.map((one) => (lineKey(one) === key ? { ...one, quantity } : one)),
        })),
      })
      const ticked = state.selected[key]
      if (ticked) select({ ...state.selected, [key]: { ...ticked, quantity } })
      // The back end may have changed another item with the same SKU.
      if (hasSharedSku(line)) await load({ afterWrite: true })
      else if (state.isLoading) void load({ afterWrite: true })
    } catch (error) {
      showError(error)
      // The change may have taken effect although its request failed.
      await load({ afterWrite: true })
    }
  }

  return {
    get,
    subscribe,
    load: () => load(),
    /** Call on unmount. */
    close() {
      isOpen = false
      clearTimeout(timer)
    },

    /** Loads the quantity discounts of lines that have become visible. */
    showPrices: (lines: PurchaseLine[]) => void loadRates(lines),

    toggleLine: (line: PurchaseLine) => toggle([line]),
    toggleShop: ({ goods }: CartShopGroup<PurchaseLine>) => toggle(goods),
    toggleAll: () => toggle(state.shops.flatMap(({ goods }) => goods)),

    /**
     * Changes the quantity of a line. Changes are sent one after the other, so that the last one wins; the line shows
     * its new quantity once it is stored.
     */
    setQuantity(line: PurchaseLine, quantity: number) {
      const key = lineKey(line)
      if (newQuantities.get(key) === quantity) return
      newQuantities.set(key, quantity)
      pendingChanges++
      patch({ isChanging: true })
      const isSameSession = createSessionCheck()
      changeQueue = changeQueue.then(async () => {
        if (isSameSession()) await change(line, quantity)
        if (--pendingChanges) return
        newQuantities.clear()
        patch({ isChanging: false })
      })
    },

    /** Deletes the selected lines from the cart. Returns whether they are gone. */
    async removeSelected(): Promise<boolean> {
      const { selected } = state
      const lines = Object.values(selected)
      const param = lines.map(({ itemSkuId }) => ({ itemSkuId }))
      const isDone = async () => {
        const { success, data } = await fetchCart()
        return Boolean(success) && !data?.dataList?.some((line) => lineKey(line) in selected)
      }
      let others: PurchaseLine[] = []
      try {
        if (lines.some(hasSharedSku)) {
          others = parseLines(unwrapData(await fetchCart())).filter(
            (line) => hasSharedSku(line) && !(lineKey(line) in selected),
          )
        }
        const { success, msg } = await sendOrVerify(
          () => mallApi.tbGlobalItemsInCartDelete({ param }, { quiet: true }),
          isDone,
        )
        maybeRemoved = others
        if (!success) {
          showAlert($t('common.tip'), getTransfersTextByKey(msg) || $t('cart.deleteFailed'))
          await load({ afterWrite: true })
          return false
        }
        showToast(getTransfersTextByKey(msg) || $t('cart.deleteSuccess'))
        // The load may fail, and a deleted line must not be selected again.
        const left = state.shops.flatMap(({ goods }) => goods.filter((line) => !(lineKey(line) in selected)))
        show(left, state.count && state.count - lines.length)
        await load({ afterWrite: true })
        return true
      } catch (error) {
        showError(error)
        maybeRemoved = others
        await load({ afterWrite: true })
        return false
      }
    },

    /** Opens the order confirmation with the selected lines. */
    checkout() {
      if (state.isChanging || state.pricing === 'running') return
      const lines = Object.values(state.selected)
      if (!lines.length) return showAlert($t('common.tip'), $t('cart.pleaseSelectGoods'))
      select({})
      openCheckout(lines, market, { isFromCart: true })
    },
  }
}

export type Cart = ReturnType<typeof createCart>
