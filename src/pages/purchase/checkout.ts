import { addition } from '@/base/decimal'
import { createState } from '@/base/listeners'
import { createRaceGuard } from '@/base/raceGuard'
import { requireSameSession, createSessionCheck } from '@/base/session'
import { $t } from '@/i18n/language'
import { loadCartLines } from '@/pages/goods/addToCart'
import { noMemberCode, purchaseAddress } from '@/pages/goods/address'
import { lineKey, parseCartLine, readCheckout, type PurchaseLine } from '@/pages/goods/lines'
import type { Market, PlacedOrder } from '@/pages/goods/market'
import {
  createOrderPlacement,
  purchaseRequest,
  showPlacementError,
  type PlacedOrders,
  type PlacementResult,
} from '@/pages/goods/orderPlacement'
import { isPriced, totalOf, type OrderPreview } from '@/pages/goods/preview'
import { rememberWarehouse, storedWarehouseCode, type PurchaseWarehouse } from '@/pages/goods/warehouses'
import { withTabLock } from '@/platform/withTabLock'
import { isUnauthorized } from '@/services/response'
import { retryOnce } from '@/services/retryOnce'
import { getTransfersTextByKey } from '@/services/translation'
import { getStore } from '@/store/store'
import { showError } from '@/utils/errors'
import { showAlert, showToast } from '@/utils/messages'
import { navigationService } from '@/utils/navigationService'
import { promptSignIn } from '@/utils/signInPrompt'
import { StackActions } from '@/utils/stackActions'

import { noExpiry, parseExpiry, unavailableText, type Expiry } from './expiry'
import { completeWarehouse, loadMallWarehouses, preferredWarehouse } from './mallWarehouses'
import { notifyOrdersChanged, payOnce, type PaymentResult } from './payments'
import { isPriceHigher, loadPriceConverter, shownPrice, type Price } from './price'
import { confirmHigherPrice, paymentErrorTitle, showPaymentError } from './purchaseActions'

const quantityDelayMs = 300
/** Poll interval and timeout in ms, until the order list includes new orders. */
const listPollMs = 300
const listTimeoutMs = 3000
/** Poll interval in ms, while a confirmed order waits for its price. */
const pricePollMs = 100

export interface CheckoutState {
  lines: PurchaseLine[]
  /** `undefined` until the warehouses have loaded, unless the member selects one before. */
  warehouse?: PurchaseWarehouse
  preview: OrderPreview
  /** Whether `preview` is out of date: a new price is loading, or about to. */
  isCalculating: boolean
  expiry: Expiry
  /** Whether orders are being created or paid. */
  isPaying: boolean
}

interface CheckoutOptions {
  market: Market
  /** Parameter of the screen, passed to the back end unchanged. */
  isMallShoppingCart: number
  /** Parameter of the screen: see `readCheckout`. */
  picked?: string
  /** Replaces the order confirmation with another screen, wherever it is in the navigation stack. */
  leave: (action: ReturnType<typeof StackActions.replace>) => void
  /** Whether no other screen covers the order confirmation. */
  isScreenActive?: () => boolean
}

interface CheckoutInput {
  remark: string
  agreed: boolean
}

type PriceConverter = Awaited<ReturnType<typeof loadPriceConverter>>

const quantitiesOf = (lines: PurchaseLine[]) =>
  Object.fromEntries(lines.map((line) => [lineKey(line), line.quantity]))

/**
 * State and rules of the order confirmation: loads the price, then creates the orders and pays them. Orders are created
 * and paid only once, also after lost responses.
 */
export function createCheckout({
  market,
  isMallShoppingCart,
  picked,
  leave,
  isScreenActive = () => true,
}: CheckoutOptions) {
  const { texts } = market.confirmation
  const storedCheckout = readCheckout(market, picked)
  const passedLines = storedCheckout.lines
  const { state, patch, get, subscribe } = createState<CheckoutState>({
    lines: passedLines ?? [],
    preview: {},
    isCalculating: Boolean(passedLines?.length),
    expiry: noExpiry,
    isPaying: false,
  })

  let isOpen = false
  let hasLeft = false
  /** Quantities that the member has entered, by line. They are applied after a delay. */
  let newQuantities: Record<string, number> = {}
  let timer: ReturnType<typeof setTimeout> | undefined
  /** Quantities that the cart had when it was read last, by line. */
  let cartQuantities = quantitiesOf(passedLines ?? [])
  /** Whether the member may have changed quantities in the cart since. Nothing is priced before it has been read. */
  let isCartOutdated = storedCheckout.isFromCart && storedCheckout.isReopened
  const startCartRead = createRaceGuard()
  const startPreview = createRaceGuard()
  let loadingKey = ''
  const startExpiryCheck = createRaceGuard()
  let warehouses: Promise<PurchaseWarehouse[]> | undefined
  /** Keys of lines that have left the cart, but that the member wants to order anyway. */
  const confirmedLines = new Set<string>()
  /** Lines that have left the cart, and that the member has not confirmed yet. */
  let missingLines: PurchaseLine[] = []
  const placeOrders = createOrderPlacement(market, async () => {
    missingLines = await findMissingLines()
    return missingLines.length === 0
  })
  const basket = (passedLines ?? []).map(lineKey).sort().join()
  const memberCode = () => getStore().user.memberCode
  const addressOf = (warehouse: PurchaseWarehouse) => purchaseAddress(warehouse, memberCode() || noMemberCode)

  /** Returns a key that changes whenever the price may change. */
  const priceKey = () =>
    JSON.stringify([
      state.warehouse && addressOf(state.warehouse),
      state.lines.map((line) => [lineKey(line), line.quantity]),
    ])

  async function loadPreview() {
    const { warehouse, lines } = state
    if (!warehouse || !lines.length || isCartOutdated) return
    const key = priceKey()
    if (loadingKey === key) return
    loadingKey = key
    const isLatest = startPreview()
    patch({ isCalculating: true })
    const preview = await market.preview(lines, addressOf(warehouse)).catch((error): OrderPreview => {
      console.warn('Failed to load the price of a purchase:', String(error))
      return {}
    })
    if (!isLatest()) return
    loadingKey = ''
    // The lines or the warehouse have changed since the request, or may have: the new price is about to load.
    if (isCartOutdated || priceKey() !== key) return
    // While new quantities are waiting to be applied, this is still the price of the old ones.
    patch({ preview, isCalculating: Object.keys(newQuantities).length > 0 })
  }

  async function checkExpiry() {
    const itemIds = [...new Set(state.lines.map(({ itemId }) => String(itemId)))]
    if (!market.checkExpired || !itemIds.length) return
    const isLatest = startExpiryCheck()
    try {
      const reply = await market.checkExpired(itemIds)
      if (isLatest()) patch({ expiry: parseExpiry(itemIds, reply) })
    } catch (error) {
      console.warn('Failed to check whether the goods can still be ordered:', String(error))
    }
  }

  async function loadWarehouse() {
    try {
      warehouses ??= loadMallWarehouses()
      const list = await warehouses
      const { warehouse } = state
      // Keeps the warehouse that the member has selected.
      const found = warehouse
        ? list.findLast(({ warehouseCode }) => warehouseCode === warehouse.warehouseCode)
        : preferredWarehouse(list, storedWarehouseCode())
      if (found) {
        patch({ warehouse: completeWarehouse(found) })
      } else if (!warehouse) {
        showToast($t('common.formCheck.pleaseSelect{field}', { field: $t('parcelDetail.warehouse') }))
      }
    } catch (error) {
      warehouses = undefined
      console.warn('Failed to load the warehouses:', String(error))
    }
    if (!state.warehouse) patch({ isCalculating: false })
  }

  /** Applies the quantities that have been changed in the cart since it was read last. The others stay. */
  async function updateQuantities() {
    if (!isCartOutdated) return
    const isLatest = startCartRead()
    try {
      const cartLines = await retryOnce(() => loadCartLines(market))
      if (!isLatest()) return
      const before = cartQuantities
      cartQuantities = { ...before, ...quantitiesOf(cartLines.map((line) => parseCartLine(line, market))) }
      isCartOutdated = false
      patch({
        lines: state.lines.map((line) => {
          const quantity = cartQuantities[lineKey(line)]
          return quantity === before[lineKey(line)] ? line : { ...line, quantity }
        }),
      })
    } catch (error) {
      console.warn('Failed to load the quantities in the cart:', String(error))
      if (isLatest()) patch({ preview: {}, isCalculating: false })
    }
  }

  /** Loads price and availability after a change of the lines. */
  async function refresh() {
    void checkExpiry()
    if (!state.lines.length) return patch({ preview: {}, isCalculating: false })
    patch({ isCalculating: true })
    await Promise.all([loadWarehouse(), updateQuantities()])
    await loadPreview()
  }

  function applyQuantities() {
    clearTimeout(timer)
    const changed = newQuantities
    newQuantities = {}
    patch({
      lines: state.lines.map((line) => ({ ...line, quantity: changed[lineKey(line)] ?? line.quantity })),
    })
  }

  /** Replaces the screen, but only once, and not if the member has already left. */
  function leaveFor(action: Parameters<CheckoutOptions['leave']>[0]) {
    if (!isOpen || hasLeft) return
    hasLeft = true
    leave(action)
  }
  const leaveForOrders = () => leaveFor(StackActions.replace(market.ordersRoute))

  /** Shows a message that the member has to read before the order list opens. */
  const showMessageAndLeave = (text: string) =>
    showAlert('', text, [{ text: $t('actions.sure'), style: 'cancel', onPress: leaveForOrders }])

  function checkOrder({ agreed }: CheckoutInput): boolean {
    const { preview, warehouse, lines, expiry } = state
    const unavailable = preview.unavailableSkuList ?? []
    if (!isPriced(preview) || unavailable.length) {
      const reasons = unavailable.map((entry) => unavailableText(entry, expiry, lines)).join('。')
      showAlert($t('common.tip'), reasons || $t(lines.length ? texts.unpriced : texts.empty), [
        // Without a reason, the price has probably failed to load: retry.
        { text: $t('actions.sure'), onPress: () => (reasons ? undefined : void refresh()) },
      ])
      return false
    }
    if (!warehouse?.country) {
      showToast($t('common.formCheck.pleaseSelect{field}', { field: $t('text.warehouseAddress') }))
      return false
    }
    if (lines.some(({ itemId }) => expiry.expired.has(String(itemId)))) {
      showToast($t('messages.goodsItemIsExpired'))
      // After a failed check, all items count as expired: check again.
      void checkExpiry()
      return false
    }
    if (!agreed) return false
    // Without a member code, nobody could claim the parcels.
    if (!memberCode()) promptSignIn()
    return Boolean(memberCode())
  }

  /**
   * Returns the lines that have left the cart since the member selected them there. Back ends remove ordered goods from
   * the cart.
   */
  async function findMissingLines(): Promise<PurchaseLine[]> {
    if (!storedCheckout.isFromCart) return []
    const cartKeys = new Set((await loadCartLines(market)).map(lineKey))
    return state.lines.filter((line) => !cartKeys.has(lineKey(line)) && !confirmedLines.has(lineKey(line)))
  }

  /** Asks whether to order goods that have left the cart: they may have been bought on another device. */
  function confirmMissingLines(order: () => void) {
    const names =
      missingLines.length < state.lines.length
        ? missingLines.map(({ title }) => getTransfersTextByKey(title))
        : []
    const list = [...names.slice(0, 5), ...(names.length > 5 ? ['…'] : [])].join('\n')
    const text = [$t('messages.goneFromCart'), list].filter(Boolean).join('\n\n')
    showAlert($t('common.prompt.systemNotice'), text, [
      { text: $t('actions.cancel'), style: 'cancel' },
      { text: $t('actions.viewDetail'), onPress: () => navigationService.navigate(market.ordersRoute) },
      {
        text: $t(texts.submit),
        onPress: () => {
          missingLines.forEach((line) => confirmedLines.add(lineKey(line)))
          order()
        },
      },
    ])
  }

  /**
   * Loads the current price. Returns it if it is no higher than the one that the member has `seen`; otherwise asks for
   * confirmation.
   */
  async function loadConfirmedPrice(input: CheckoutInput, seen: Price) {
    const { lines, warehouse } = state
    const requests = Promise.all([market.preview(lines, addressOf(warehouse!)), loadPriceConverter(seen)])
    const current = await requireSameSession(requests).catch(showError)
    if (!current) return undefined
    const [preview, converter] = current
    converter.show()
    patch({ preview })
    if (!checkOrder(input)) return undefined
    const due = converter.priceOf(totalOf(preview))
    if (!isPriceHigher(due, seen)) return { due, converter }
    if (isOpen) confirmHigherPrice(due, seen, () => void checkoutWhenPriced(input, due))
    return undefined
  }

  async function createOrders(remark: string): Promise<PlacementResult> {
    const { lines, warehouse, preview } = state
    const sellerItemList = (preview.renderItemList ?? []).flatMap(
      ({ sellerId, itemId, itemPriceInfos = [] }) =>
        itemPriceInfos.map(({ skuId, mpId, mpSkuId }) => ({ sellerId, itemId, skuId, mpId, mpSkuId })),
    )
    const request = purchaseRequest(
      { lines, warehouse: warehouse!, memberCode: memberCode() },
      { orderRemark: remark, isMallShoppingCart, sellerItemList },
    )
    const placement = await placeOrders(request, { basket, lines, process: preview.process })
    if ('found' in placement) storedCheckout.setOrdered()
    return placement
  }

  /** Shows members who left while the orders were being created that the orders are not paid yet. */
  const showUnpaidOrders = () =>
    showAlert($t('common.prompt.systemNotice'), $t('messages.purchaseWaitsToBePaid'), [
      { text: $t('actions.close'), style: 'cancel' },
      { text: $t('actions.viewDetail'), onPress: () => navigationService.navigate(market.ordersRoute) },
    ])

  /** Shows the result of a payment as a toast, for members who have left the screen. */
  function showResultToast(result: PaymentResult) {
    if (result.outcome === 'paid') showToast($t('messages.paySuccess'))
    else if (result.outcome === 'unknown') showToast($t('messages.paymentUnconfirmed'))
    else
      showToast(
        [paymentErrorTitle(result.reply), getTransfersTextByKey(result.reply.msg)].filter(Boolean).join(': '),
      )
  }

  async function pay({ purchaseIds, process }: PlacedOrders, checkedAt: number) {
    if (!purchaseIds.length) {
      showToast($t('messages.pleaseSelectOrder'))
      return leaveForOrders()
    }
    const isSameSession = createSessionCheck()
    const result = await payOnce({ purchaseIds, orderIds: purchaseIds, process }, market, checkedAt)
    // Another screen or tab is already paying the orders.
    if (!result) return leaveForOrders()
    if (!isOpen) return isSameSession() ? showResultToast(result) : undefined
    if (result.outcome === 'paid') {
      if (texts.paid) showToast($t(texts.paid))
      leaveFor(StackActions.replace(market.paidRoute, { orderIds: purchaseIds }))
    } else if (result.outcome === 'refused') showPaymentError(result.reply, leaveForOrders)
    else showMessageAndLeave($t('messages.paymentUnconfirmed'))
  }

  /** Polls the order list until it includes these orders. The last request is sent at `pollUntil` or later. */
  async function findOrders(purchaseIds: string[], pollUntil: number): Promise<PlacedOrder[]> {
    const isLast = Date.now() >= pollUntil
    const newest = await requireSameSession(market.newestOrders(purchaseIds.length))
    const listed = newest.filter(({ purchaseId }) => purchaseIds.includes(purchaseId))
    if (listed.length === purchaseIds.length || isLast || !isOpen) return listed
    await requireSameSession(new Promise((resolve) => setTimeout(resolve, listPollMs)))
    return findOrders(purchaseIds, pollUntil)
  }

  /**
   * Pays the orders, unless they cost more than the price that the member has `seen`. `newOrderConverter` is set only
   * for orders created just now, which the order list may not include yet. Older orders that the list lacks were paid
   * or cancelled elsewhere.
   */
  async function payAt(seen: Price, orders: PlacedOrders, newOrderConverter?: PriceConverter) {
    const isSameSession = createSessionCheck()
    const { purchaseIds } = orders
    try {
      const converter = newOrderConverter ?? (await loadPriceConverter(seen))
      const checkedAt = Date.now()
      const listed = await findOrders(purchaseIds, newOrderConverter ? checkedAt + listTimeoutMs : 0)
      if (!isOpen) return showUnpaidOrders()
      if (listed.some(({ isPaid }) => isPaid)) return leaveForOrders()
      const isComplete = listed.length === purchaseIds.length
      if (!isComplete && !newOrderConverter) return leaveForOrders()
      const listedDue = listed.reduce((sum, order) => addition(sum, order.due), 0)
      const due = isComplete ? listedDue : (orders.due ?? listedDue)
      // Each order rounds its own commission, so the total may differ by 1 fen per order.
      if (isPriceHigher(converter.priceOf(due - purchaseIds.length), seen)) {
        // The list lacks some of the orders, so their price is unknown.
        if (!isComplete && !orders.due) return showMessageAndLeave($t('messages.purchaseWaitsToBePaid'))
        const price = converter.priceOf(due)
        return confirmHigherPrice(price, seen, () => void payAt(price, orders), leaveForOrders)
      }
      await pay(orders, checkedAt)
    } catch (error) {
      console.warn('Failed to pay a purchase:', String(error))
      if (isUnauthorized(error)) promptSignIn()
      // The current price is unknown here. The order list shows it before the member pays.
      else if (isSameSession())
        return isOpen ? showMessageAndLeave($t('messages.purchaseWaitsToBePaid')) : showUnpaidOrders()
      // After signing in again, the member finds the orders in the list.
      leaveForOrders()
    }
  }

  /** Creates the orders and pays them at once. A second press has no effect. */
  async function checkout(input: CheckoutInput, seen = shownPrice(totalOf(state.preview))) {
    if (state.isPaying || state.isCalculating || hasLeft) return
    if (storedCheckout.isOrdered()) return showMessageAndLeave($t('messages.orderedElsewhere'))
    if (!checkOrder(input)) return
    patch({ isPaying: true })
    const isSameSession = createSessionCheck()
    const current = await loadConfirmedPrice(input, seen)
    if (!current) return patch({ isPaying: false })
    const placement = await withTabLock([`order ${basket}`], async () =>
      // Another tab may have ordered these lines just now.
      storedCheckout.isOrdered() ? undefined : createOrders(input.remark),
    )
    if (!placement) return showMessageAndLeave($t('messages.orderedElsewhere'))
    // Once orders exist, this screen must not create any more: it stays locked until the member leaves it.
    const isOrdered = 'found' in placement
    if (isOrdered) notifyOrdersChanged()
    else patch({ isPaying: false })
    if (!isSameSession()) return
    // The member has left: they can pay the orders from the list.
    if (isOrdered && !isOpen) return showUnpaidOrders()
    if (placement.outcome === 'refused' && missingLines.length) {
      return isOpen ? confirmMissingLines(() => void checkoutWhenPriced(input)) : undefined
    }
    if (placement.outcome !== 'added') {
      return showPlacementError(placement, { errorKey: texts.refused, openOrders: leaveForOrders })
    }
    showToast(texts.created(placement.found.purchaseIds))
    await payAt(current.due, placement.found, current.converter)
  }

  /**
   * Like `checkout`, for the buttons of alerts. The price loads again if the member returns to the app while the alert
   * is open, so this function waits for the price. It orders nothing if the member leaves the screen meanwhile.
   */
  async function checkoutWhenPriced(input: CheckoutInput, seen = shownPrice(totalOf(state.preview))) {
    if (state.isPaying) return
    const isSameSession = createSessionCheck()
    // The alert may have opened over another screen.
    const wasCovered = !isScreenActive()
    const hasStayed = () => isOpen && (wasCovered || isScreenActive()) && isSameSession()
    patch({ isPaying: true })
    while (state.isCalculating && hasStayed()) {
      await new Promise((resolve) => setTimeout(resolve, pricePollMs))
    }
    patch({ isPaying: false })
    if (hasStayed()) await checkout(input, seen)
  }

  return {
    get,
    subscribe,

    /** Call on mount; returns the cleanup. */
    open() {
      isOpen = true
      if (!passedLines) showToast($t(texts.unreadable))
      if (state.lines.length) void refresh()
      // The browser tab was reloaded after the order: the list shows whether it is paid.
      else if (storedCheckout.isOrdered()) leaveForOrders()
      return () => {
        isOpen = false
        clearTimeout(timer)
      }
    },

    /** Debounced, so that several changes load one price. Nothing can be ordered until it has loaded. */
    setQuantity(line: PurchaseLine, quantity: number) {
      if (state.isPaying) return
      newQuantities[lineKey(line)] = quantity
      patch({ isCalculating: true })
      clearTimeout(timer)
      timer = setTimeout(() => {
        applyQuantities()
        void refresh()
      }, quantityDelayMs)
    },

    remove(line: PurchaseLine) {
      if (state.isPaying) return
      applyQuantities()
      patch({ lines: state.lines.filter((other) => lineKey(other) !== lineKey(line)) })
      void refresh()
    },

    selectWarehouse(warehouse: PurchaseWarehouse) {
      if (state.isPaying) return
      patch({ warehouse: rememberWarehouse(warehouse) })
      void loadPreview()
    },

    /** Prices, and quantities in the cart, may have changed while the member was on another screen. */
    refreshOnReturn() {
      if (state.isPaying || hasLeft || !state.lines.length) return
      isCartOutdated = storedCheckout.isFromCart
      void refresh()
    },

    checkout,
  }
}

export type Checkout = ReturnType<typeof createCheckout>
