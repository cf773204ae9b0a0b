import { Decimal } from 'decimal.js'

import { createState } from '@/base/listeners'
import { createRaceGuard } from '@/base/raceGuard'
import { siteConfigs } from '@/config/site'
import { $t } from '@/i18n/language'
import { withTabLock } from '@/platform/withTabLock'
import type { TbGlobalItemDetail, TbGlobalSku } from '@/services/mallApi/types'
import { getStore } from '@/store/store'
import { showAlert, showToast } from '@/utils/messages'
import { promptSignIn } from '@/utils/signInPrompt'
import { navigationService } from '@/utils/navigationService'
import { StackActions } from '@/utils/stackActions'

import { addToCart } from './addToCart'
import { noMemberCode, purchaseAddress } from './address'
import { openCheckout, lineKey, type PurchaseLine } from './lines'
import { priceOf } from './detail/goodsRecord'
import type { Market } from './market'
import { totalOf } from './preview'
import { createOrderPlacement, purchaseRequest, showPlacementError } from './orderPlacement'
import { findSku, skuIdOf, specsOf, type Choice } from './skuChoice'
import { rememberWarehouse, storedWarehouseCode, type PurchaseWarehouse } from './warehouses'

export interface SkuPanelState {
  choice: Choice
  sku?: TbGlobalSku
  quantity: number
  warehouse?: PurchaseWarehouse
  /** Unit price in fen. */
  unitPrice: number
  /** Total in fen: unit price times quantity, until the marketplace has returned the exact total. */
  total: number
  isCalculating: boolean
  /** Whether the line is being added to the cart, or its order is being created. */
  isBusy: boolean
}

export interface SkuPanelItem {
  info: TbGlobalItemDetail
  skus: TbGlobalSku[]
  images?: string[]
}

const quantityDelayMs = () => (siteConfigs.isDisabledPreviewOrderPrice ? 100 : 1000)

const selectField = (field: string) => $t('common.formCheck.pleaseSelect{field}', { field })

/** State and rules of the panel in which a member selects SKU, quantity and warehouse. */
export function createSkuPanel(market: Market) {
  let item: SkuPanelItem = { info: { itemId: '' }, skus: [] }
  const { state, patch, get, subscribe } = createState<SkuPanelState>({
    choice: {},
    quantity: 1,
    unitPrice: 0,
    total: 0,
    isCalculating: false,
    isBusy: false,
  })
  const placeOrders = createOrderPlacement(market)
  const isPriced = market.choice.isPriced && !siteConfigs.isDisabledPreviewOrderPrice
  const memberCode = () => getStore().user.memberCode
  let warehouses: PurchaseWarehouse[] = []
  const findLastUsed = () => {
    const code = storedWarehouseCode()
    return warehouses.find(({ warehouseCode }) => code && warehouseCode === code)
  }
  const startPreview = createRaceGuard()
  let timer: ReturnType<typeof setTimeout> | undefined

  const skuId = () => state.sku && skuIdOf(state.sku)

  /** Returns the unit price in fen. Some variants have no price of their own, but cost as much as the item. */
  function unitPriceOf(sku: TbGlobalSku, quantity: number) {
    const { promotionPrice, price } = item.info
    return market.unitPrice(sku, quantity) || Number(promotionPrice) || Number(price) || 0
  }

  /** Resets the total to unit price times quantity, and drops price requests in flight. */
  function resetPrice() {
    startPreview()
    clearTimeout(timer)
    const { sku, quantity } = state
    const unitPrice = sku ? unitPriceOf(sku, quantity) : Number(priceOf(item.info) ?? 0)
    const total = sku ? new Decimal(unitPrice).times(quantity).trunc().toNumber() : 0
    patch({ unitPrice, total, isCalculating: false })
  }

  async function loadPrice() {
    const itemSkuId = skuId()
    if (!itemSkuId || !isPriced) return
    const isLatest = startPreview()
    patch({ isCalculating: true })
    const line = { itemId: item.info.itemId, itemSkuId, quantity: state.quantity }
    const address = purchaseAddress(state.warehouse ?? {}, memberCode() || noMemberCode)
    const preview = await market.preview([line], address).catch((error) => {
      console.warn('Failed to load the price of an item:', String(error))
    })
    if (!isLatest()) return
    patch({ isCalculating: false, total: totalOf(preview ?? {}) || state.total })
  }

  function line(): PurchaseLine {
    const { info, images } = item
    const { sku, quantity } = state
    return {
      itemId: info.itemId,
      itemSkuId: skuId()!,
      title: info.title,
      image: sku?.picUrl || images?.[0],
      specsInfo: specsOf(sku!),
      shopNick: info.shopName,
      shopId: info.shopId,
      quantity,
      price: state.unitPrice,
      origin: market.origin,
    }
  }

  /** Returns whether the selection is complete. If not, shows what is missing. */
  function checkSelection(needsWarehouse: boolean): boolean {
    const error =
      state.quantity < 1
        ? $t('common.unit.minQuantityRequired', { field: 1 })
        : needsWarehouse && !state.warehouse?.warehouseName
          ? $t('common.formCheck.pleaseSelectWarehouse')
          : skuId()
            ? ''
            : selectField($t('text.productSpec'))
    if (error) showAlert('', error)
    return !error
  }

  async function runOnce(work: () => Promise<void>) {
    if (state.isBusy) return
    patch({ isBusy: true })
    try {
      await work()
    } finally {
      patch({ isBusy: false })
    }
  }

  /**
   * Creates an order, which the member pays later. Only for shops without price previews, which skip the order
   * confirmation.
   */
  const createOrder = (isScreenActive: () => boolean) =>
    runOnce(async () => {
      // Without a member code, nobody could claim the parcel.
      if (!memberCode()) return promptSignIn()
      const lines = [line()]
      const request = purchaseRequest({ lines, warehouse: state.warehouse!, memberCode: memberCode() })
      const basket = lineKey(lines[0])
      const placement = await withTabLock([`order ${basket}`], () => placeOrders(request, { basket, lines }))
      const openOrders = () => navigationService.navigate(market.ordersRoute)
      if (!placement) {
        const text = $t('messages.orderedElsewhere')
        return showAlert('', text, [{ text: $t('actions.sure'), style: 'cancel', onPress: openOrders }])
      }
      if (placement.outcome !== 'added') {
        return showPlacementError(placement, { errorKey: 'common.orderFailed', titleKey: '', openOrders })
      }
      const { orderId, purchaseIds } = placement.found
      showToast(`${$t('messages.orderCreatedSuccessfully')}${purchaseIds.join(', ')}`)
      if (isScreenActive())
        navigationService.dispatch(StackActions.replace('OrderDetail', { orderId, purchaseIds }))
    })

  return {
    get,
    subscribe,

    /** Updates the item, for example when its full record has loaded. The selection stays. */
    show(next: SkuPanelItem) {
      const selectedId = skuId()
      item = next
      const sku = findSku(item.skus, state.choice)
      const isSame = selectedId && sku && skuIdOf(sku) === selectedId
      // The price hasn't changed, so the total on screen is still right.
      if (isSame && unitPriceOf(sku, state.quantity) === state.unitPrice) return patch({ sku })
      patch({ sku })
      resetPrice()
      void loadPrice()
    },
    close: resetPrice,

    select(propId: string, valueId: string) {
      const choice = { ...state.choice, [propId]: valueId }
      patch({ choice, sku: findSku(item.skus, choice) })
      resetPrice()
      void loadPrice()
    },

    setQuantity(quantity: number) {
      patch({ quantity })
      resetPrice()
      timer = setTimeout(() => void loadPrice(), quantityDelayMs())
    },

    selectWarehouse: (warehouse: PurchaseWarehouse) => patch({ warehouse: rememberWarehouse(warehouse) }),

    /** Selects the warehouse of the last purchase, or else the first one. */
    setWarehouses(list: PurchaseWarehouse[]) {
      warehouses = list
      if (!state.warehouse && list.length) patch({ warehouse: rememberWarehouse(findLastUsed() ?? list[0]) })
    },
    /** Selects the warehouse again that was stored last: the member may have changed it on another screen. */
    refreshWarehouse() {
      const warehouse = findLastUsed()
      if (warehouse) patch({ warehouse: rememberWarehouse(warehouse) })
    },

    async addToCart(onAdded?: () => void) {
      if (!checkSelection(false)) return
      await runOnce(async () => {
        if (await addToCart([line()], market)) onAdded?.()
      })
    },

    /**
     * Buys the selected SKU directly. If an order is created here, its screen opens only if `isScreenActive` still
     * returns `true`.
     */
    buy(isScreenActive: () => boolean) {
      if (state.isBusy || !checkSelection(true)) return
      const minQuantity = Number(item.info.minOrderQuantity ?? 1)
      // The minimum quantity is checked only here: in the cart, several variants may reach it together.
      if (state.quantity < minQuantity)
        return showAlert('', $t('alibaba.specSelection.minOrderQuantityTip', { quantity: minQuantity }))
      if (market.choice.isPriced && siteConfigs.isDisabledPreviewOrderPrice) void createOrder(isScreenActive)
      else openCheckout([line()], market)
    },
  }
}
