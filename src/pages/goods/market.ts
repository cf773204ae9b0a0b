import { addition } from '@/base/decimal'
import { parseFlag } from '@/base/json'
import { marketplaces } from '@/config/site'
import { $t } from '@/i18n/language'
import type { ApiResponse, PageListResult } from '@/services/response'
import { roomForOthers } from '@/services/createIdempotentSubmit'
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
  /** As texts; empty when the back end named none. */
  purchaseIds: string[]
  /** The purchase to which the orders belong. */
  orderId: string
  /** Their total in fen, if the response includes it. */
  due?: number
}

export interface PurchasePayment {
  purchaseIds: Id[]
  orderIds: Id[]
  /** Of the preview or the order: "true" selects another way to create and pay. */
  process?: string
}

export interface PaymentReply extends ApiResponse {
  /** The refusal came when some of the orders had been paid. */
  isPartial?: boolean
}

export interface OrderedLine {
  itemId?: Id
  skuId?: Id
  quantity?: Amount
}

/** An order as far as it tells what was ordered. */
export interface PlacedOrder {
  purchaseId: string
  isPaid?: boolean
  /** Of the purchase to which it belongs: the `purchaseNo` that was sent, or a number of the back end's own. */
  orderId?: string
  process?: string
  /** Fen. */
  due?: Amount
  /** By these it is known where the number is the back end's own. */
  warehouseName?: string
  lines?: OrderedLine[]
}

/** Keys of what the confirmation says in the marketplace's own words. Those that may be missing go unsaid. */
interface ConfirmationTexts {
  /** The lines that were handed over cannot be read. */
  unreadable: string
  /** There are none. */
  empty: string
  delivery?: string
  noWarehouse: string
  /** In place of a contact at the warehouse. */
  receiver?: string
  /** A lower price than the usual one, as {price}. */
  discounted?: string
  orderFee: string
  shippingFee: string
  prices?: string
  remark?: string
  remarkHint: string
  total: string
  /** What the total holds. */
  includes?: string
  calculating: string
  unpriced: string
  submit: string
  created: (purchaseIds: string[]) => string
  /** The order was refused without a reason. */
  refused: string
  /** Where no result page says it. */
  paid?: string
}

/** Fen for one piece of an item when so many are bought, in whatever variants; 0 where that does not matter. */
export type PriceByPieces = (pieces: number) => number

/**
 * One marketplace on which members buy through the shop. Screens and rules of buying take one of these and never ask
 * which it is.
 */
export interface Market {
  /** Marks its lines in the cart. */
  origin: 1 | 2
  /** The picture before shop names. */
  shopTag: 'tbTag' | '1688Tag'
  /** The marketplace's own picture. */
  icon: 'tbIcon' | 'importIcon1688'
  /** Whose goods are suggested beside one's own. */
  suggestions: 'tbGlobal' | '1688HotSellGoods'
  /** Where lines are handed over to be confirmed: the storage key, and the screen that reads it. */
  confirmation: {
    key: string
    route: 'ConfirmationTbGlobalOrder' | 'AlibabaOrderConfirm'
    texts: ConfirmationTexts
  }
  cartRoute: 'CartList' | 'AlibabaCartList'
  /** Of wholesale goods the cart takes as many as are in stock. */
  mostInCart?: number
  /** Where a member goes once the orders are paid, and where they find those that are not. */
  paidRoute: 'TbGlobalPaySuccessOrderResult' | 'AlibabaOrderList'
  ordersRoute: 'OrderDetailTbGlobalList' | 'AlibabaOrderList'

  openItem: (itemId: Id) => void
  /** Only where shops have a page of their own. */
  openShop?: (shopId: Id, shopName: string) => void
  /** Opens the cart that members have at the marketplace itself, to take goods over from there. */
  openOwnCart?: () => void

  /** How a SKU is chosen: whether the marketplace prices it at once, and keys of the texts. */
  choice: { isPriced: boolean; total: string; note: string; buy: string }

  goods: (itemId: Id) => Promise<ApiResponse<TbGlobalItemDetail>>
  /** Fen for one piece. */
  unitPrice: (sku: TbGlobalSku, quantity: number) => number
  /** The same for goods that cost less the more of them are bought: what a line of the cart says is out of date. */
  priceByPieces?: (itemId: Id) => Promise<PriceByPieces | undefined>
  /** What the lines cost there; empty when the back end refuses to say. */
  preview: (
    lines: Pick<PurchaseLine, 'itemId' | 'itemSkuId' | 'quantity'>[],
    address: PurchaseWarehouseAddress,
  ) => Promise<OrderPreview>
  /** Tells which items can still be ordered, where the marketplace can say that. */
  checkExpired?: (itemIds: string[]) => Promise<ApiResponse<ExpireCheck>>

  // A refusal of the next two and of a payment is told by who asked, in place of the usual toast.
  create: (
    order: TbGlobalPurchaseOrderRequest,
    how: { purchaseNo: string; lines: PurchaseLine[]; process?: string },
  ) => Promise<ApiResponse<CreatedOrders>>
  /** At least so many of the newest orders that are not cancelled. Rejects when they are not to be had. */
  newestOrders: (count: number) => Promise<PlacedOrder[]>
  /** Pays all of the orders, from the member's balance. */
  pay: (payment: PurchasePayment) => Promise<PaymentReply>
  orders: (
    query: PurchaseOrderQuery,
    settings?: RequestOptions,
  ) => Promise<ApiResponse<PageListResult<TbGlobalPurchaseOrder>>>
  /** Whoever cancels tells what has come of it. */
  cancel: (order: TbGlobalPurchaseOrderCancel) => Promise<ApiResponse>
  /** Key of what is said then, where the order's own state does not say it. */
  cancelled?: string
  /** The parcels in which an order's goods travel, where the marketplace tells. */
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

/** An order that waits for its payment may be in the making first. */
const paidStates = ['WAIT_SELLER_SEND_GOODS', 'WAIT_BUYER_CONFIRM_GOODS', 'REFUND']

async function newestOrders(count: number): Promise<PlacedOrder[]> {
  const { success, data } = await retryOnce((how) =>
    mallApi.getGlobalTbGoodsOrderList2(
      // The first page, and never an answer from before the order.
      { pageNo: -1, pageSize: count + roomForOthers, __time: Date.now() },
      { ...how, untranslated: true, quiet: true },
    ),
  )
  if (!success) throw new Error('no list of purchase orders')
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
  mostInCart: 1000,
  paidRoute: 'TbGlobalPaySuccessOrderResult',
  ordersRoute: 'OrderDetailTbGlobalList',

  openItem: (itemId) => navigationService.navigate('TbGlobalGoodsDetail', { itemId, id: itemId }),
  openShop: (shopId, shopName) => navigationService.navigate('GoodsShop', { shopId, shopName }),
  openOwnCart: () =>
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
      await retryOnce((how) => mallApi.tbGlobalPurchaseOrderRender2(previewQuery(lines, address), how)),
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
