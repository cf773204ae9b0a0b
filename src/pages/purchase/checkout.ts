import { addition } from '@/base/decimal'
import { createState } from '@/base/listeners'
import { createRaceGuard } from '@/base/raceGuard'
import { requireSameSession, createSessionCheck } from '@/base/session'
import { $t } from '@/i18n/language'
import { linesInCart } from '@/pages/goods/addToCart'
import { noMemberCode, purchaseAddress } from '@/pages/goods/address'
import { lineKey, readCheckout, type PurchaseLine } from '@/pages/goods/lines'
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
import { confirmHigherPrice, refusalTitle, showPaymentError } from './purchaseActions'

const quantityDelay = 300
/** The order list may take some time to include new orders. */
const listPollMs = 300
const listTimeoutMs = 3000

export interface CheckoutState {
  lines: PurchaseLine[]
  /** None until the list has come; the member may pick one before. */
  warehouse?: PurchaseWarehouse
  preview: OrderPreview
  /** The amounts on screen are not, or not yet, those of what would be ordered. */
  isCalculating: boolean
  expiry: Expiry
  /** Orders are being created or paid. */
  isPaying: boolean
}

interface Setting {
  market: Market
  /** Handed on to the back end as it came. */
  isMallShoppingCart: number
  /** Takes the place of the confirmation, wherever it lies in the stack. */
  leave: (action: ReturnType<typeof StackActions.replace>) => void
}

interface Wish {
  remark: string
  agreed: boolean
}

type Today = Awaited<ReturnType<typeof loadPriceConverter>>

/**
 * The confirmation of a purchase: what the lines cost at a warehouse, then their orders and the payment in one go.
 * Whatever the line does, the orders are created once and paid once.
 */
export function createCheckout({ market, isMallShoppingCart, leave }: Setting) {
  const { texts } = market.confirmation
  const handOver = readCheckout(market)
  const handed = handOver.lines
  const { state, patch, get, subscribe } = createState<CheckoutState>({
    lines: handed ?? [],
    preview: {},
    isCalculating: Boolean(handed?.length),
    expiry: noExpiry,
    isPaying: false,
  })

  let isOpen = false
  let hasLeft = false
  /** Quantities that the member has set and that the lines take after a moment. */
  let waiting: Record<string, number> = {}
  let timer: ReturnType<typeof setTimeout> | undefined
  const startPreview = createRaceGuard()
  let running = ''
  const startExpiryCheck = createRaceGuard()
  let warehouses: Promise<PurchaseWarehouse[]> | undefined
  /** Lines that the member orders although they have left the cart, by `lineKey`. */
  const wantedAgain = new Set<string>()
  /** Lines that have left the cart, and about which he has not been asked yet. */
  let gone: PurchaseLine[] = []
  const placeOrders = createOrderPlacement(market, async () => {
    gone = await linesGone()
    return gone.length === 0
  })
  const basket = (handed ?? []).map(lineKey).sort().join()
  const memberCode = () => getStore().user.memberCode
  const addressOf = (warehouse: PurchaseWarehouse) => purchaseAddress(warehouse, memberCode() || noMemberCode)

  /** What a price is asked for. */
  const priceKey = () =>
    JSON.stringify([
      state.warehouse && addressOf(state.warehouse),
      state.lines.map((line) => [lineKey(line), line.quantity]),
    ])

  async function loadPreview() {
    const { warehouse, lines } = state
    if (!warehouse || !lines.length) return
    const key = priceKey()
    if (running === key) return
    running = key
    const isLatest = startPreview()
    patch({ isCalculating: true })
    const preview = await market.preview(lines, addressOf(warehouse)).catch((error): OrderPreview => {
      console.warn('The purchase has no price:', String(error))
      return {}
    })
    if (!isLatest()) return
    running = ''
    // What has changed since is about to be asked for.
    if (priceKey() !== key) return
    // While a new quantity waits for its moment, these are the amounts of the old one.
    patch({ preview, isCalculating: Object.keys(waiting).length > 0 })
  }

  async function checkExpiry() {
    const itemIds = [...new Set(state.lines.map(({ itemId }) => String(itemId)))]
    if (!market.checkExpired || !itemIds.length) return
    const isLatest = startExpiryCheck()
    try {
      const reply = await market.checkExpired(itemIds)
      if (isLatest()) patch({ expiry: parseExpiry(itemIds, reply) })
    } catch (error) {
      console.warn('Whether the goods can be ordered is not known:', String(error))
    }
  }

  async function loadWarehouse() {
    try {
      warehouses ??= loadMallWarehouses()
      const list = await warehouses
      const { warehouse } = state
      // Who has picked one keeps it.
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
      console.warn('The warehouses did not load:', String(error))
    }
    if (!state.warehouse) patch({ isCalculating: false })
  }

  /** After each change of the lines. A price is asked for once, with all that has changed. */
  async function refresh() {
    void checkExpiry()
    if (!state.lines.length) return patch({ preview: {}, isCalculating: false })
    patch({ isCalculating: true })
    await loadWarehouse()
    await loadPreview()
  }

  function applyQuantities() {
    clearTimeout(timer)
    const changed = waiting
    waiting = {}
    patch({
      lines: state.lines.map((line) => ({ ...line, quantity: changed[lineKey(line)] ?? line.quantity })),
    })
  }

  /** Once only, and not for somebody who has gone elsewhere. */
  function leaveFor(action: Parameters<Setting['leave']>[0]) {
    if (!isOpen || hasLeft) return
    hasLeft = true
    leave(action)
  }
  const leaveForOrders = () => leaveFor(StackActions.replace(market.ordersRoute))

  /** Says something that the member must have read before the order list shows what is paid. */
  const sayAndLeave = (text: string) =>
    showAlert('', text, [{ text: $t('actions.sure'), style: 'cancel', onPress: leaveForOrders }])

  function isReady({ agreed }: Wish): boolean {
    const { preview, warehouse, lines, expiry } = state
    const unavailable = preview.unavailableSkuList ?? []
    if (!isPriced(preview) || unavailable.length) {
      const reasons = unavailable.map((entry) => unavailableText(entry, expiry, lines)).join('。')
      showAlert($t('common.tip'), reasons || $t(lines.length ? texts.unpriced : texts.empty), [
        // Where no price came, it may come now.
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
      // Perhaps the check alone was refused.
      void checkExpiry()
      return false
    }
    if (!agreed) return false
    // Nobody could claim the parcels.
    if (!memberCode()) promptSignIn()
    return Boolean(memberCode())
  }

  /** What has left the cart since it was ticked there: back ends take out what is ordered. */
  async function linesGone(): Promise<PurchaseLine[]> {
    if (!handOver.isFromCart) return []
    const there = new Set((await linesInCart(market)).map(lineKey))
    return state.lines.filter((line) => !there.has(lineKey(line)) && !wantedAgain.has(lineKey(line)))
  }

  /** What has left the cart may have been bought on another device, which leaves no trace on this one. */
  function askToOrderAgain(order: () => void) {
    const names =
      gone.length < state.lines.length ? gone.map(({ title }) => getTransfersTextByKey(title)) : []
    const list = [...names.slice(0, 5), ...(names.length > 5 ? ['…'] : [])].join('\n')
    const text = [$t('messages.goneFromCart'), list].filter(Boolean).join('\n\n')
    showAlert($t('common.prompt.systemNotice'), text, [
      { text: $t('actions.cancel'), style: 'cancel' },
      { text: $t('actions.viewDetail'), onPress: () => navigationService.navigate(market.ordersRoute) },
      {
        text: $t(texts.submit),
        onPress: () => {
          gone.forEach((line) => wantedAgain.add(lineKey(line)))
          order()
        },
      },
    ])
  }

  /** The price of this moment, if it is no higher than the member has `seen`: it may have risen since, and so may the rate. */
  async function priceAsSeen(wish: Wish, seen: Price) {
    const { lines, warehouse } = state
    const asked = Promise.all([market.preview(lines, addressOf(warehouse!)), loadPriceConverter(seen)])
    const news = await requireSameSession(asked).catch(showError)
    if (!news) return undefined
    const [preview, today] = news
    today.show()
    patch({ preview })
    if (!isReady(wish)) return undefined
    const due = today.priceOf(totalOf(preview))
    if (!isPriceHigher(due, seen)) return { due, today }
    if (isOpen) confirmHigherPrice(due, seen, () => void checkout(wish, due))
    return undefined
  }

  async function place(remark: string): Promise<PlacementResult> {
    const { lines, warehouse, preview } = state
    const sellerItemList = (preview.renderItemList ?? []).flatMap(
      ({ sellerId, itemId, itemPriceInfos = [] }) =>
        itemPriceInfos.map(({ skuId, mpId, mpSkuId }) => ({ sellerId, itemId, skuId, mpId, mpSkuId })),
    )
    const request = purchaseRequest(
      { lines, warehouse: warehouse!, memberCode: memberCode() },
      { orderRemark: remark, isMallShoppingCart, sellerItemList },
    )
    const placing = await placeOrders(request, { basket, lines, process: preview.process })
    if ('found' in placing) handOver.setOrdered()
    return placing
  }

  /** Who has left while the orders were being created finds nothing paid. */
  const tellUnpaid = () =>
    showAlert($t('common.prompt.systemNotice'), $t('messages.purchaseWaitsToBePaid'), [
      { text: $t('actions.close'), style: 'cancel' },
      { text: $t('actions.viewDetail'), onPress: () => navigationService.navigate(market.ordersRoute) },
    ])

  /** For somebody who is elsewhere by now; the order list has the rest. */
  function tellInPassing(result: PaymentResult) {
    if (result.outcome === 'paid') showToast($t('messages.paySuccess'))
    else if (result.outcome === 'unknown') showToast($t('messages.paymentUnconfirmed'))
    else
      showToast(
        [refusalTitle(result.reply), getTransfersTextByKey(result.reply.msg)].filter(Boolean).join(': '),
      )
  }

  async function pay({ purchaseIds, process }: PlacedOrders, lookedAt: number) {
    if (!purchaseIds.length) {
      showToast($t('messages.pleaseSelectOrder'))
      return leaveForOrders()
    }
    const isSameSession = createSessionCheck()
    const result = await payOnce({ purchaseIds, orderIds: purchaseIds, process }, market, lookedAt)
    // Another screen is paying them already.
    if (!result) return leaveForOrders()
    if (!isOpen) return isSameSession() ? tellInPassing(result) : undefined
    if (result.outcome === 'paid') {
      if (texts.paid) showToast($t(texts.paid))
      leaveFor(StackActions.replace(market.paidRoute, { orderIds: purchaseIds }))
    } else if (result.outcome === 'refused') showPaymentError(result.reply, leaveForOrders)
    else sayAndLeave($t('messages.paymentUnconfirmed'))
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
   * Pays the orders unless they cost more than the price that the member has `seen`. `known` are the exchange rates of new
   * orders, which the list may not include yet. Without it, the member has confirmed a higher price, maybe much later: an
   * order that the list no longer includes has been paid or cancelled elsewhere.
   */
  async function payAt(seen: Price, orders: PlacedOrders, known?: Today) {
    const isSameSession = createSessionCheck()
    const { purchaseIds } = orders
    try {
      const today = known ?? (await loadPriceConverter(seen))
      const lookedAt = Date.now()
      const listed = await findOrders(purchaseIds, known ? lookedAt + listTimeoutMs : 0)
      if (!isOpen) return tellUnpaid()
      if (listed.some(({ isPaid }) => isPaid)) return leaveForOrders()
      const isComplete = listed.length === purchaseIds.length
      if (!isComplete && !known) return leaveForOrders()
      const listedDue = listed.reduce((sum, order) => addition(sum, order.due), 0)
      const due = isComplete ? listedDue : (orders.due ?? listedDue)
      // Each order rounds its own commission.
      if (isPriceHigher(today.priceOf(due - purchaseIds.length), seen)) {
        // The price of the other orders is not known.
        if (!isComplete && !orders.due) return sayAndLeave($t('messages.purchaseWaitsToBePaid'))
        const price = today.priceOf(due)
        return confirmHigherPrice(price, seen, () => void payAt(price, orders), leaveForOrders)
      }
      await pay(orders, lookedAt)
    } catch (error) {
      console.warn('Paying a purchase:', String(error))
      if (isUnauthorized(error)) promptSignIn()
      // What the orders cost by now is not known here; their list shows it before they are paid.
      else if (isSameSession())
        return isOpen ? sayAndLeave($t('messages.purchaseWaitsToBePaid')) : tellUnpaid()
      // Who signs in again is where the orders wait.
      leaveForOrders()
    }
  }

  /** Creates the orders and pays them at once. A second press changes nothing. */
  async function checkout(wish: Wish, seen = shownPrice(totalOf(state.preview))) {
    if (state.isPaying || state.isCalculating || hasLeft) return
    if (handOver.isOrdered()) return sayAndLeave($t('messages.orderedElsewhere'))
    if (!isReady(wish)) return
    patch({ isPaying: true })
    const isSameSession = createSessionCheck()
    const news = await priceAsSeen(wish, seen)
    if (!news) return patch({ isPaying: false })
    const placing = await withTabLock([`order ${basket}`], async () =>
      // Another tab may just have ordered.
      handOver.isOrdered() ? undefined : place(wish.remark),
    )
    if (!placing) return sayAndLeave($t('messages.orderedElsewhere'))
    // Once there are orders this screen has nothing left to create: it stays locked until it is left.
    const isOrdered = 'found' in placing
    if (isOrdered) notifyOrdersChanged()
    else patch({ isPaying: false })
    if (!isSameSession()) return
    // Who has left meanwhile finds the orders in the list, and pays them there.
    if (isOrdered && !isOpen) return tellUnpaid()
    if (placing.outcome === 'refused' && gone.length) {
      return isOpen ? askToOrderAgain(() => void checkout(wish)) : undefined
    }
    if (placing.outcome !== 'added') {
      return showPlacementError(placing, { refused: texts.refused, openOrders: leaveForOrders })
    }
    showToast(texts.created(placing.found.purchaseIds))
    await payAt(news.due, placing.found, news.today)
  }

  return {
    get,
    subscribe,

    /** The screen is there; the result tells that it has gone. */
    open() {
      isOpen = true
      if (!handed) showToast($t(texts.unreadable))
      if (state.lines.length) void refresh()
      // A page that was reloaded once everything was ordered: the list shows what is paid.
      else if (handOver.isOrdered()) leaveForOrders()
      return () => {
        isOpen = false
        clearTimeout(timer)
      }
    },

    /** Counts a moment later, so that several steps are priced once; until then nothing can be ordered. */
    setQuantity(line: PurchaseLine, quantity: number) {
      if (state.isPaying) return
      waiting[lineKey(line)] = quantity
      patch({ isCalculating: true })
      clearTimeout(timer)
      timer = setTimeout(() => {
        applyQuantities()
        void refresh()
      }, quantityDelay)
    },

    remove(line: PurchaseLine) {
      if (state.isPaying) return
      applyQuantities()
      patch({ lines: state.lines.filter((other) => lineKey(other) !== lineKey(line)) })
      void refresh()
    },

    pickWarehouse(warehouse: PurchaseWarehouse) {
      if (state.isPaying) return
      patch({ warehouse: rememberWarehouse(warehouse) })
      void loadPreview()
    },

    /** Prices may have changed while the member was elsewhere. */
    comeBack() {
      if (!state.isPaying && !hasLeft && state.lines.length) void refresh()
    },

    checkout,
  }
}

export type Checkout = ReturnType<typeof createCheckout>
