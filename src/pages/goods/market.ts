import { addition } from '@/base/decimal'
import { parseFlag } from '@/base/json'
import { marketplaces } from '@/config/site'
import { $t } from '@/i18n/language'
import type { ApiResponse, PageListResult } from '@/services/response'
import { extraRows } from '@/services/createIdempotentSubmit'
import { retryOnce } from '@/services/retryOnce'
import { mallApi } from '@/services/mallApi'
import { sendOrVerify } from '@/services/sendOrVerify'
import type { RequestOptions } from '@/services/operation'
import type { Amount, Id } from '@/services/mainApi/types'
import type {
  CreatedPurchaseOrders,
  ExpireCheck,
  PurchaseOrderDetails,
  PurchaseOrderQuery,
  TbGlobalItemDetail,
  TbGlobalPurchaseOrder,
  TbGlobalPurchaseOrderCancel,
  TbGlobalPurchaseOrderRequest,
  TbGlobalSku,
} from '@/services/mallApi/types'
import { navigationService } from '@/utils/navigationService'

import type { PurchaseWarehouseAddress } from './address'
import type { PurchaseLine } from './lines'
import { previewQuery, parsePreview, type OrderPreview } from './preview'

export interface CreatedOrders {
  /** Numbers of the orders. Empty if the response contains none. */
  purchaseIds: string[]
  /** Number of the whole purchase, which consists of one order per seller. */
  orderId: string
  /** Total of the orders in fen, if the response includes it. */
  due?: number
}

export interface PurchasePayment {
  purchaseIds: Id[]
  orderIds: Id[]
  /**
   * Copied from the price preview or the order. "true" means that the orders are created and paid by other operations,
   * whose names end in "Process".
   */
  process?: string
}

export interface PaymentReply extends ApiResponse {
  /** Whether some of the orders had been paid before the error. */
  isPartial?: boolean
}

export interface OrderedLine {
  itemId?: Id
  skuId?: Id
  quantity?: Amount
}

/** A purchase order, with the fields that show which purchase it belongs to. */
export interface PlacedOrder {
  purchaseId: string
  isPaid?: boolean
  /** Number of the purchase: the `purchaseNo` that the app sent, or a number that the back end generated. */
  orderId?: string
  process?: string
  /** Total in fen. */
  due?: Amount
  /** Together with `lines`, identifies the purchase if the back end generated `orderId`. */
  warehouseName?: string
  lines?: OrderedLine[]
}

/** Translation keys of the order confirmation. The screen leaves out optional texts that are missing. */
interface ConfirmationTexts {
  /** Shown if the lines to be ordered can't be parsed. */
  unreadable: string
  /** Shown if there are no lines to be ordered. */
  empty: string
  delivery?: string
  noWarehouse: string
  /** Shown if the warehouse has no contact. */
  receiver?: string
  /** Label of a reduced price, with the placeholder {price}. */
  discounted?: string
  orderFee: string
  shippingFee: string
  prices?: string
  remark?: string
  remarkHint: string
  total: string
  /** Names the costs that are included in the total. */
  includes?: string
  calculating: string
  unpriced: string
  submit: string
  created: (purchaseIds: string[]) => string
  /** Shown if an error response contains no reason. */
  refused: string
  /** Toast after the payment, for marketplaces without a result screen. */
  paid?: string
}

/**
 * Returns the unit price in fen if a member buys `pieces` of an item, all variants together. 0 if the item has no
 * quantity discount.
 */
export type PriceByPieces = (pieces: number) => number

/**
 * A marketplace on which members buy through the shop. Screens and rules for purchases use this interface only, and
 * never depend on a certain marketplace.
 */
export interface Market {
  /** Identifies the marketplace in cart lines. */
  origin: 1 | 2
  /** Icon in front of shop names. */
  shopTag: 'tbTag' | '1688Tag'
  /** The marketplace's logo. */
  icon: 'tbIcon' | 'importIcon1688'
  /** The feed of suggested goods. */
  suggestions: 'tbGlobal' | '1688HotSellGoods'
  /** The order confirmation: its screen, its texts, and the storage key of the lines that are passed to it. */
  confirmation: {
    key: string
    route: 'ConfirmationTbGlobalOrder' | 'AlibabaOrderConfirm'
    texts: ConfirmationTexts
  }
  cartRoute: 'CartList' | 'AlibabaCartList'
  /** Maximum quantity of a cart line. Defaults to its stock. */
  maxInCart?: number
  /** `paidRoute` is the screen after a payment, `ordersRoute` the one with all orders. */
  paidRoute: 'TbGlobalPaySuccessOrderResult' | 'AlibabaOrderList'
  ordersRoute: 'OrderDetailTbGlobalList' | 'AlibabaOrderList'

  openItem: (itemId: Id) => void
  /** `undefined` if the app has no screen for the shops of this marketplace. */
  openShop?: (shopId: Id, shopName: string) => void
  /** Opens the member's cart on the marketplace site, to import goods from it. */
  openMarketplaceCart?: () => void

  /** The panel for selecting a SKU: its translation keys, and whether it loads the total from the marketplace. */
  choice: { isPriced: boolean; total: string; note: string; buy: string }

  goods: (itemId: Id) => Promise<ApiResponse<TbGlobalItemDetail>>
  /** Returns the unit price in fen. */
  unitPrice: (sku: TbGlobalSku, quantity: number) => number
  /**
   * Loads the quantity discount of an item. Needed where prices depend on the quantity, since the price in a cart line
   * is that of the moment when it was added.
   */
  priceByPieces?: (itemId: Id) => Promise<PriceByPieces | undefined>
  /** Loads the prices of the lines, delivered to the address. Returns an empty object after an error response. */
  preview: (
    lines: Pick<PurchaseLine, 'itemId' | 'itemSkuId' | 'quantity'>[],
    address: PurchaseWarehouseAddress,
  ) => Promise<OrderPreview>
  /** Checks which items can still be ordered, if the marketplace supports it. */
  checkExpired?: (itemIds: string[]) => Promise<ApiResponse<ExpireCheck>>

  // `create`, `newestOrders` and `pay` show no toast for errors: the caller shows them.
  create: (
    order: TbGlobalPurchaseOrderRequest,
    options: { purchaseNo: string; lines: PurchaseLine[]; process?: string },
  ) => Promise<ApiResponse<CreatedOrders>>
  /** Loads the `count` newest orders and some more, without cancelled ones. Rejects after an error response. */
  newestOrders: (count: number) => Promise<PlacedOrder[]>
  /** Pays all of the orders from the member's balance. */
  pay: (payment: PurchasePayment) => Promise<PaymentReply>
  orders: (
    query: PurchaseOrderQuery,
    settings?: RequestOptions,
  ) => Promise<ApiResponse<PageListResult<TbGlobalPurchaseOrder>>>
  /** Shows no toast for errors: the caller shows them. */
  cancel: (order: TbGlobalPurchaseOrderCancel) => Promise<ApiResponse>
  /** Translation key of the toast after a cancellation, if the order's state doesn't show it. */
  cancelled?: string
  /** Loads the parcels of an order, if the marketplace returns them. */
  parcels?: (
    order: Pick<TbGlobalPurchaseOrder, 'purchaseId' | 'orderId'>,
  ) => Promise<ApiResponse<PurchaseOrderDetails>>
}

function readCreated({
  data,
  ...envelope
}: ApiResponse<CreatedPurchaseOrders | Id[]>): ApiResponse<CreatedOrders> {
  const { outerPurchaseId = '', orderList = [] } = (!Array.isArray(data) && data?.originalData) || {}
  const ids = Array.isArray(data) ? data : orderList.map(({ purchaseId }) => purchaseId)
  const purchaseIds = ids.filter((id) => id != null && id !== '').map(String)
  return { ...envelope, data: { purchaseIds, orderId: String(outerPurchaseId) } }
}

/** States of paid orders. "BULIDING" isn't one: the marketplace is still placing the order, which may be unpaid. */
const paidStates = ['WAIT_SELLER_SEND_GOODS', 'WAIT_BUYER_CONFIRM_GOODS', 'REFUND']

async function newestOrders(count: number): Promise<PlacedOrder[]> {
  const { success, data } = await retryOnce((options) =>
    mallApi.getGlobalTbGoodsOrderList2(
      // -1 is the first page. `__time` keeps caches from returning a list from before the order.
      { pageNo: -1, pageSize: count + extraRows, __time: Date.now() },
      { ...options, untranslated: true, quiet: true },
    ),
  )
  if (!success) throw new Error('Failed to load the purchase orders')
  return (data?.dataList ?? [])
    .filter(({ orderStatus }) => orderStatus !== 'TRADE_CLOSED')
    .map((order) => ({
      purchaseId: String(order.purchaseId),
      isPaid: paidStates.includes(order.orderStatus ?? ''),
      orderId: String(order.orderId || order.purchaseId),
      process: order.process,
      due: addition(order.purchaseMoney, order.commissionFee),
      warehouseName: order.warehouseName,
      lines: order.detailResults,
    }))
}

/** Goods of Taobao and Tmall, through the overseas purchase service. */
export const taobao: Market = {
  origin: 1,
  shopTag: 'tbTag',
  icon: 'tbIcon',
  suggestions: 'tbGlobal',
  confirmation: {
    key: 'ConfirmationTbGlobalOrderData',
    route: 'ConfirmationTbGlobalOrder',
    texts: {
      unreadable: '订单数据有误',
      empty: 'messages.currentOrderInfoIsIncorrect',
      noWarehouse: 'common.formCheck.pleaseSelectWarehouse',
      orderFee: 'text.subOrderFee',
      shippingFee: 'text.chinaShippingFee',
      remarkHint: 'messages.pleaseInput',
      total: 'text.total',
      calculating: 'text.calculating',
      unpriced: 'messages.currentOrderInfoIsIncorrect',
      submit: 'actions.settlement',
      created: (purchaseIds) => `${$t('messages.orderCreatedSuccessfully')}${purchaseIds.join(', ')}`,
      refused: '订单创建失败',
    },
  },
  cartRoute: 'CartList',
  maxInCart: 1000,
  paidRoute: 'TbGlobalPaySuccessOrderResult',
  ordersRoute: 'OrderDetailTbGlobalList',

  openItem: (itemId) => navigationService.navigate('TbGlobalGoodsDetail', { itemId, id: itemId }),
  openShop: (shopId, shopName) => navigationService.navigate('GoodsShop', { shopId, shopName }),
  openMarketplaceCart: () =>
    navigationService.navigate('CrawlTaobaoWebView', {
      title: $t('taobao.importTaobaoCart'),
      url: marketplaces.taobao.cartPage,
    }),

  choice: {
    isPriced: true,
    total: 'text.estimatedPurchaseTotal',
    note: 'common.actualOrderBasis',
    buy: 'actions.goToCreateOrder',
  },

  goods: (itemId) => mallApi.globalTbGoodsItemDetail({ itemId, itemResource: 'taobao' }),
  unitPrice: ({ promotionPrice, promotion_price }) => Number(promotionPrice) || Number(promotion_price) || 0,
  preview: async (lines, address) =>
    parsePreview(
      await retryOnce((options) =>
        mallApi.tbGlobalPurchaseOrderRender2(previewQuery(lines, address), options),
      ),
    ),
  checkExpired: (itemIds) => mallApi.tbGlobalCheckProductExpire(itemIds),

  create: async (order, { process }) =>
    readCreated(
      await (parseFlag(process)
        ? mallApi.createGlobalTbGoodsOrderProcess(order, { quiet: true })
        : mallApi.createGlobalTbGoodsOrder2(order, { quiet: true })),
    ),
  newestOrders,
  pay: ({ purchaseIds, orderIds, process }) => {
    const payment = { purchaseOrderIdList: purchaseIds, orderIdList: orderIds }
    return parseFlag(process)
      ? mallApi.tbGlobalPurchaseOrderBatchPayProcess(payment, { quiet: true })
      : mallApi.tbGlobalPurchaseOrderBatchPay(payment, { quiet: true })
  },
  orders: (query, settings) => mallApi.getGlobalTbGoodsOrderList2(query, settings),
  cancel: (order) =>
    sendOrVerify(
      () => mallApi.cancelGlobalTbGoodsOrder(order, { quiet: true }),
      async () => {
        const { data } = await mallApi.getGlobalTbGoodsOrderList2(
          { pageNo: -1, pageSize: 1, purchaseId: order.purchaseId, __time: Date.now() },
          { untranslated: true },
        )
        return data?.dataList?.[0]?.orderStatus === 'TRADE_CLOSED'
      },
    ),
  parcels: ({ purchaseId, orderId }) =>
    mallApi.getTbOrgDetailData2({ outerPurchaseId: orderId, purchase_ids: [purchaseId] }),
}
