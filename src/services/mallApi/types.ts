import type { PageListRequest, PageListResult } from '../response'
import type { Amount, Flag, Id, MemberPackage } from '../mainApi/types'

// Records of the mall back end, which leaves fields out and sends numbers as strings.
// Amounts in goods details, carts and purchase orders are in fen, those in search results in yuan.
// Amounts of the gold wallet and of the affiliate mall are in yuan.

// Goods of the overseas purchase service

interface MultiLanguageInfo {
  language?: string
  title?: string
  properties?: GoodsProperty[]
  skuProperties?: { sku_id?: Id; properties?: GoodsProperty[] }[]
}

export interface GoodsProperty {
  propId?: Id
  propName?: string
  valueId?: Id
  valueName?: string
  valueDesc?: string
}

export interface TbGlobalGoodsQuery {
  /** Counted from 1. */
  pageNo?: number
  pageSize?: number
  keyword?: string
  sort?: '' | 'PRICE_ASC' | 'PRICE_DESC' | 'SALE_QTY_DESC'
  /** "min_price:" or "max_price:" followed by the limit in fen. */
  filters?: string[]
  shopId?: Id
  language?: string
}

export interface TbGlobalGoodsItem {
  itemId: Id
  id?: Id
  title?: string
  shortTitle?: string
  desc?: string
  /** In yuan, without trailing zeros. */
  price?: string
  couponPrice?: string
  promotionPrice?: Amount
  mainImageUrl?: string
  pictUrl?: string
  image?: string
  picUrls?: string[]
  inventory?: Amount
  sales?: Amount
  tags?: string[]
  shopId?: Id
  shopName?: string
  categoryName?: string
  platform?: string
  multiLanguageInfo?: MultiLanguageInfo
  tbGlobal?: boolean
}

export interface TbGlobalSku {
  skuId?: Id
  sku_id?: Id
  promotionPrice?: Amount
  promotion_price?: Amount
  /** Stock. */
  quantity?: Amount
  picUrl?: string
  properties?: GoodsProperty[]
}

export interface TbGlobalItemDetail {
  itemId: Id
  id?: Id
  title?: string
  picUrls?: string[]
  pictUrl?: string
  price?: Amount
  promotionPrice?: Amount
  shopId?: Id
  shopName?: string
  categoryId?: Id
  categoryName?: string
  categoryPath?: string
  soldCount?: Amount
  tags?: string[]
  properties?: GoodsProperty[]
  propertyImageList?: { properties?: string; imageUrl?: string }[]
  skuList?: TbGlobalSku[]
  /** HTML. */
  description?: string
  multiLanguageInfo?: MultiLanguageInfo
  /** Minimum quantity. */
  minOrderQuantity?: Amount
  /** Whether the record comes from the simpler query, which is used if the full one fails. */
  simpleDetail?: boolean
}

export interface ExpireCheck {
  successProductList?: {
    itemId?: Id
    title?: string
    categoryPath?: string
    categoryName?: string
    shopName?: string
    skuList?: { mpSkuId?: Id; properties?: GoodsProperty[] }[]
  }[]
  errorProductList?: { itemId?: Id; errorMessage?: string }[]
}

// Cart

export interface MallCartAddItem {
  itemId: Id
  /** "0" for an item without SKUs. */
  itemSkuId: Id
  title?: string
  image?: string
  /** The variant as JSON {property: value}, or as plain text. */
  specsInfo?: string
  shopNick?: string
  shopId?: Id
  quantity: number
  price?: number
  /** 1 for the overseas purchase service, 2 for 1688. */
  origin: 1 | 2
}

/** A cart line in a response. */
export interface MallCartLine extends Omit<MallCartAddItem, 'quantity' | 'price' | 'origin'> {
  quantity: Amount
  price?: Amount
  origin: Id
  /** Stock, if known. */
  inventory?: Amount
  specsInfoText?: string
  [field: string]: unknown
}

// Purchase orders of the overseas purchase service

export interface Money {
  amount?: Amount
  currency?: string
}

export interface TbGlobalOrderRenderQuery {
  needSupplychainService?: boolean
  renderItemList: { itemId: Id; quantity: number; skuId: Id }[]
  warehouseAddress?: object
  receiverAddress?: object
  appCurrencyCode: string
}

export interface TbGlobalRenderData {
  totalRealPayPrice?: Money
  unavailableSkuList?: { itemId?: Id; skuId?: Id; reason?: string }[]
  renderItemList?: {
    nick?: string
    sellerId?: Id
    itemId?: Id
    mainlandShippingFee?: Money
    orderFee?: Money
    itemPriceInfos?: {
      skuId?: Id
      mpId?: Id
      mpSkuId?: Id
      quantity?: Amount
      discountPrice?: Money
      originPrice?: Money
    }[]
  }[]
  /** "true" if the order must be created and paid by the "process" operations. */
  process?: string
  commissionFee?: Money | Amount
  commissionRate?: Amount
  exchangeRate?: Amount
  appCurrencyCode?: string
  amountItems?: unknown
}

export interface TbGlobalOrderRender extends TbGlobalRenderData {
  convertData?: TbGlobalRenderData
  originalData?: unknown
}

export interface TbGlobalPurchaseOrderRequest {
  authorization?: string | null
  needSupplyChainService?: boolean
  orderLineList: { itemId: Id; quantity: number; skuId: Id }[]
  isMallShoppingCart?: number
  orderRemark?: string
  warehouseCode?: string
  warehouseName?: string
  warehouseAddressInfo?: object
  receiver?: object
  sellerItemList?: { sellerId?: Id; itemId?: Id; skuId?: Id; mpId?: Id; mpSkuId?: Id }[]
  appCurrencyCode: string
}

export interface CreatedPurchaseOrders {
  originalData?: { outerPurchaseId?: Id; orderList?: { purchaseId?: Id }[] }
}

export interface PurchaseOrderPayment {
  purchaseOrderIdList: Id[]
  orderIdList?: Id[]
}

export interface TbGlobalPurchaseOrderCancel {
  purchaseId: Id
  subPurchaseOrderIdList?: Id[]
  cancelReason?: string
  remark?: string
  /** The member's remark in the list of all platforms, which doesn't send `remark`. */
  cancelRemark?: string
  orderId?: Id
  detailIdList?: Id[]
}

export type TbGlobalOrderStatus =
  | 'WAIT_BUYER_P'
  | 'BULIDING'
  | 'WAIT_SELLER_SEND_GOODS'
  | 'WAIT_BUYER_CONFIRM_GOODS'
  | 'TRADE_CLOSED'
  | 'REFUND'

export interface TbGlobalPurchaseOrderLine {
  id?: Id
  itemId?: Id
  skuId?: Id
  title?: string
  spec?: string
  image?: string
  /** JSON text with `skuImgUrl` and the names of the variant. */
  skuInfo?: string
  quantity?: Amount
  price?: Amount
  promotionPrice?: Amount
  purchaseMoney?: Amount
  orderMoney?: Amount
  subPurchaseOrderId?: Id
  purchasePlatformSubOuterOrderId?: Id
  orderStatus?: TbGlobalOrderStatus
  logisticsBillNo?: string
  refundResult?: { refundStatusName?: string; [field: string]: unknown }
}

export interface TbGlobalPurchaseOrder {
  id?: Id
  purchaseId: Id
  orderId?: Id
  orderStatus?: TbGlobalOrderStatus
  /** Code of the tab that lists the order. */
  status?: Id
  statusName?: string
  orderStatusName?: string
  shopId?: Id
  shopName?: string
  orderMoney?: Amount
  shippingFee?: Amount
  difference?: Amount
  purchaseMoney?: Amount
  commissionFee?: Amount
  commissionRate?: Amount
  process?: string
  isPurchaseAudit?: Flag
  /** JSON text {address, name, mobile_phone, phone}. */
  logisticsAddress?: string
  warehouseName?: string
  createTime?: string
  /** `orderRemark` is the member's remark, `remark` the shop's reply. */
  orderRemark?: string
  remark?: string
  detailResults?: TbGlobalPurchaseOrderLine[]
}

/** A refund request for one order line. */
export interface TbGlobalRefundRequest {
  purchaseOrderLineId: Id | undefined
  /** Id of the line in the mall's own records. */
  detailId: Id | undefined
  /** "1" refund only, "2" return and refund. */
  refundType: string
  goodsStatus: number
  /** In fen. */
  refundFee: number
  reasonId: Id
  description: string
  evidences: string[]
}

/** A row in the list of refunds. */
export interface TbGlobalRefundListRow {
  id?: Id
  refundId?: Id
  supplierNick?: string
  itemImageUrl?: string
  itemTitle?: string
  quantity?: Amount
  createTime?: string
  /** In fen. */
  refundFee?: Amount
  refundStatus?: Id
  orderRemark?: string
  remark?: string
}

/** A purchase order with its parcels. */
export interface PackageTbOrder extends TbGlobalPurchaseOrder {
  qzOrderPackageRespDTOList?: MemberPackage[]
}

/** Query of a page of purchase orders. `pageNo` counts from 0, the request from 1. */
export interface PurchaseOrderQuery extends PageListRequest {
  pageNo?: number
  pageSize?: number
  purchaseId?: Id
  /** Code of the selected tab. */
  status?: Id
  /** Makes the request unique, so that it bypasses all caches. */
  __time?: number
}

export interface TbGlobalPurchaseOrderDetail {
  subPurchaseOrders?: {
    subPurchaseOrderId?: Id
    logisticOrders?: { logisticNumber?: string; subPurchaseOrderId?: Id }[]
  }[]
  receiver?: { address?: string; city?: string; country?: string; district?: string; state?: string }
}

export interface PurchaseOrderDetails {
  purchaseOrders?: TbGlobalPurchaseOrderDetail[]
}

export interface TbGlobalLogisticsDetail {
  logisticsDesc?: string
  logisticsGoods?: { title?: string; property?: string }[]
  logisticsPartner?: { company?: string }
  logisticsTraces?: { standerdDesc?: string; facilityName?: string; statusDesc?: string; time?: string }[]
}

// 1688

export interface AlibabaSearchQuery {
  param: {
    keyword?: string
    imageId?: string
    country?: string
    /** `beginPage` and `pageNo` count from 1. */
    beginPage?: number
    pageNo?: number
    pageSize?: number
    outMemberId?: string
    sellerOpenId?: string
    shopId?: Id
  }
}

export interface AlibabaSearchRow {
  id?: Id
  itemId?: Id
  scrollId?: string
  place?: Id
  openType: '1688'
  title?: string
  pictUrl?: string
  imageUrl?: string
  image?: string
  monthSales?: Amount
  couponPrice?: Amount
  [field: string]: unknown
}

export interface AlibabaOrderRequest {
  /** `skuId` is missing if the offer has no variants. */
  cargoParamList: { offerId: Id; skuId: Id | undefined; quantity: number }[]
  addressParam?: object
  warehouseCode?: string
  warehouseName?: string
  /** `goodInfo` and `logisticsAddress` are JSON strings that are stored with the order. */
  goodInfo: string
  logisticsAddress: string
  appCurrencyCode: string
}

export interface AlibabaPurchaseOrder {
  id?: Id
  /** The 1688 order number. */
  outerOrderId?: string
  orderId?: Id
  /** Id of the trade on 1688, by which the order is paid or cancelled. */
  orderIdAlibaba?: Id
  orderStatus?: string
  orderStatusName?: string
  /** 0 if the order is unpaid. */
  payStatus?: Id
  payTime?: string
  createTime?: string
  orderCreateTime?: string
  payMoney?: Amount
  purchaseMoney?: Amount
  orderMoney?: Amount
  shippingFee?: Amount
  commissionFee?: Amount
  commissionRate?: Amount
  shopName?: string
  warehouseName?: string
  itemTitle?: string
  itemPic?: string
  /** JSON of the goods that were sent with the order. */
  goodInfo?: string
  /** JSON of the delivery address that was sent with the order. */
  logisticsAddress?: string
  remark?: string
  detailResults?: {
    id?: Id
    refundStatus?: string
    image?: string
    title?: string
    purchaseMoney?: Amount
    quantity?: Amount
    spec?: string
  }[]
}

export interface AlibabaRefundRequest {
  orderId: Id
  orderEntryIds: Id[]
  disputeRequest: 'refund'
  applyPayment: number
  applyCarriage: number
  applyReasonId: Id
  description?: string
  goodsStatus?: string
  vouchers?: string[]
}

// Affiliate mall

export interface DistributionGoodsItem {
  /** For PDD, the goods sign. */
  itemId?: Id
  id?: Id
  goodsSign?: string
  type?: 'tb' | 'jd' | 'pdd'
  /** 1 JD, 2 PDD, 5 1688, other values Taobao. */
  place?: Id
  title?: string
  pictUrl?: string
  /** JSON array of image URLs. */
  smallImages?: string
  setsmallImages?: unknown[]
  itemUrl?: string
  couponClickUrl?: string
  couponId?: string
  couponAmount?: Amount
  couponStartTime?: string
  couponEndTime?: string
  couponPrice?: Amount
  zkFinalPrice?: Amount
  volume?: Amount
  monthSales?: Amount
  estimCommissAmount?: Amount
  buyDiscount?: Amount
  shopTitle?: string
  shopName?: string
  spLogoUrl?: string
  /** 1 for a Tmall shop. */
  userType?: Id
  tbGlobal?: boolean
  openType?: string
  isCollect?: Flag
}

/** A row of an affiliate search, as the marketplace sends it. */
export interface AffiliateSearchRow {
  id?: Id
  itemId?: Id
  itemBasicInfo?: {
    pictUrl?: string
    title?: string
    categoryId?: Id
    categoryName?: string
    [field: string]: unknown
  }
  publishInfo?: { incomeInfo?: { userCommissionAmount?: Amount; commissionAmount?: Amount } }
  pricePromotionInfo?: {
    zkFinalPrice?: Amount
    finalPromotionPrice?: Amount
    finalPromotionPathList?: { promotionFee?: Amount }[]
  }
}

export interface AffiliateSearchPage extends PageListResult<DistributionGoodsItem> {
  resultList?: AffiliateSearchRow[]
  totalResults?: Amount
}

export interface AffiliateGoodsQuery {
  param: {
    /** PDD uses `keyword` instead. */
    keyWord?: string
    keyword?: string
    /** Counted from 0. */
    pageNo: number
    pageSize?: number
    setPageSize?: number
    orderByKey?: string
    sortType?: string
  }
}

export interface MaterialQuery {
  pageNo: number
  materialId: Id
  pageSize?: number
  deviceValue?: string
  deviceType?: string
  keyword?: string
}

export interface PrivilegeLinkQuery {
  itemId?: Id
  itemUrl?: string
  couponUrl?: string
  couponId?: string
}

export interface GoodsCategory {
  cid?: Id
  cname?: string
  cpic?: string
  subcategories?: { subcid?: Id; subcname?: string; scpic?: string }[]
}

/** Response with a converted link. It has neither `success` nor `data`. */
export interface PddLinkReply {
  goodsZsUnitGenerateResponse?: { url?: string }
  errorResponse?: { errorCode?: number; subCode?: string }
}

export interface InvitedFan {
  id: Id
  realName?: string
  avatarUrl?: string
  userLevel?: Amount
  createTime?: string
  inviteFansDTO?: { monthDirectlyFans?: Amount; allDirectlyFans?: Amount }
}

export interface FansCountSummary {
  totalCount?: Amount
  inviteByDirectly?: Amount
  inviteByTeam?: Amount
  /** One record per day, with the date as key and the count as value. */
  sevenDaysInviteByDirectly?: Record<string, Amount>[]
  sevenDaysInviteByTeam?: Record<string, Amount>[]
}

export interface UserWithdrawal {
  id?: Id
  account?: string
  realName?: string
  /** 0 for Alipay. */
  accountType?: Id
  mobileNo?: string
  smsCode?: string
}

export interface WithdrawalApplyRecord {
  id: Id
  orderCode?: string
  /** 0 bank card, 1 Alipay, 2 balance. */
  extractType?: Id
  userAlipayName?: string
  extractAmount?: Amount
  extractServiceFeeAmount?: Amount
  extractRealAmount?: Amount
  /** 0 pending, 1 approved, 2 rejected, 3 paid out. */
  auditState?: Id
  auditComment?: string
  extractApplyTime?: string
  auditTime?: string
}

export interface DistributionOrder {
  id: Id
  orderNo?: string
  /** 1 Taobao, 2 JD, 3 PDD. */
  orderSource?: Id
  /** 1 for the member's own orders, other values for orders of their fans. */
  orderCategory?: Id
  settledStatus?: Id
  itemImg?: string
  itemTitle?: string
  payPrice?: Amount
  paidTime?: string
  settledTime?: string
  estProfit?: Amount
  settledProfit?: Amount
  promoterAcc?: string
  buyerAcc?: string
  billingCycle?: Amount
}

/** Orders and estimated income per marketplace. */
export type ProfitByPlatform = Record<string, { numOfOrder?: Amount; estProfit?: Amount }>

export interface PeriodProfit {
  totalEstProfit?: Amount
  totalSettleProfit?: Amount
  userProfitDetail?: { myOrder?: ProfitByPlatform; fansOrder?: ProfitByPlatform }
}

export interface PeriodSummary extends PeriodProfit {
  numOfMyOrder?: Amount
  myOrderEstProfit?: Amount
  numOfFansOrder?: Amount
  fansOrderEstProfit?: Amount
}

export interface UserProfitSummary {
  allProfit?: Amount
  currMonthEstProfit?: Amount
  lastMonthEstProfit?: Amount
  lastMonthSettleProfit?: Amount
  totalSettleProfit?: Amount
  daySummary?: PeriodSummary
  monthSummary?: PeriodSummary
}

export interface ProfitHistoryQuery {
  param: {
    /** "0" daily, "1" monthly. */
    period: '0' | '1'
    userId?: Id
    month?: string
    queryYear?: string
    queryMonth?: string
  }
}

export interface MemberLevel {
  level?: Amount
  name?: string
  iconUrl?: string
  rightIconUrl?: string
}

export interface LevelTask {
  id?: Id
  fromLevel?: Amount
  toLevel?: Amount
  [field: string]: unknown
}

export interface LevelTaskDetail {
  name?: string
  currentValue?: Amount
  expectValue?: Amount
  [field: string]: unknown
}

// Mall account and gold wallet

export interface MallUser {
  id?: Id
  email?: string
  mobileNo?: string
  realName?: string
  inviteCode?: string
  userWithdrawalList?: UserWithdrawal[]
  [field: string]: any
}

export interface MallFundInfo {
  id?: Id
  /** The gold balance. */
  paymentAmount?: Amount
  /** Affiliate income available for withdrawal. */
  fundBalance?: Amount
  userBankName?: string
  userBankAccount?: string
  userBankingInstitutionName?: string
  userBankingInstitutionSubbranchName?: string
  idCardFront?: string
  idCardBack?: string
  userAlipayAccount?: string
}

export interface GoldFlow {
  id: Id
  changeType?: Id
  changePaymentAmount?: Amount
  changeTime?: string
  orderDetailRemark?: string
  freightDeductLink?: string
}

export interface RateConfig {
  fromCurrencyCode?: string
  fromCurrencyName?: string
  fromCurrencyChar?: string
  currencyCode?: string
  currencyName?: string
  currencyChar?: string
  /** Units of `currencyCode` per unit of `fromCurrencyCode`. */
  rate?: Amount
}

export interface RechargeRecord {
  id?: Id
  code?: string
  userBankName?: string
  userBankAccount?: string
  userBankingInstitutionName?: string
  userBankingInstitutionSubbranchName?: string
  /** The amount transferred, in `fromCurrencyCode`. */
  denomination?: Amount
  /** The gold credited, in `currencyCode`. */
  rmb?: Amount
  currencyChar?: string
  /** Comma-separated URLs of the vouchers. */
  evidenceLink?: string
  /** "YYYY-MM-DD". */
  rechargeTime?: string
  reviewedTime?: string
  fromCurrencyCode?: string
  currencyCode?: string
  currencyRate?: Amount
  /** 0 pending, 1 credited, 2 rejected. */
  status?: Id
  reason?: string
  userId?: Id
}

export interface BalanceMove {
  param: { changeAmount: number; orderDetailRemark: string }
}

// Purchase requests: items that the service is asked to buy for the member

export interface WaitPayOrderSaveParam {
  handWork: 1
  orderNo?: string | null
  itemPic: string
  itemTitle: string
  itemLink: string
  waitPayLink: string
  waitPayMoney: Amount
  waitPayPicLink: string
  address: string
  remark: string
  itemId: Id
  orderSource: string
}

export interface WaitPayOrder extends Partial<Omit<WaitPayOrderSaveParam, 'handWork' | 'orderSource'>> {
  id: Id
  handWork?: Id
  orderSource?: Id
  /** 0 unpaid, 1 paid, 2 refunded, 3 cancelled. */
  status?: Id
  statusName?: string
  reason?: string
  logisticsNum?: string
  freight?: Amount
  freightDeductLink?: string
  freightDeductRemark?: string
  createTime?: string
}

export interface MallWarehouse {
  warehouseCode?: string
  warehouseName?: string
  wareHouseName?: string
  country?: string
  province?: string
  city?: string
  district?: string
  address?: string
  contactName?: string
  contactMobile?: string
  concatInfos?: {
    country?: string
    province?: string
    city?: string
    district?: string
    address?: string
    postCode?: string
    contactName?: string
    contactMobile?: string
  }[]
}

// Favourites and recently viewed goods, stored by the main back end

export interface FavoriteItem {
  id?: Id
  memberCode: string
  platformType: string
  /** 1 goods, 2 shop. */
  collectType: 1 | 2
  itemId?: Id
  itemTitle?: string
  itemPic?: string
  itemPrice?: Amount
  itemShopName?: string
  itemShopId?: Id
  collectNum?: Amount
  createdAt?: string
}

export interface BrowseRecord {
  memberCode: string
  platformType?: string
  /** 1 for a visit. */
  behaviorType: number
  itemId?: Id
  itemTitle?: string
  itemPic?: string
  itemPrice?: Amount
  itemShopId?: Id
  itemShopName?: string
  categoryId?: Id
  categoryName?: string
  browseDuration?: Amount
  deviceType?: string
  lastVisitTime?: string
}

export interface FrontPage<Entry> {
  data?: Entry[]
  total?: Amount
}
