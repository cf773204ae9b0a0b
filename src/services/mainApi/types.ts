import type { UserState } from '@/config/stateTypes'

// Records of the main back end, which leaves fields out and sends many numbers as strings.

export type Id = number | string
export type Amount = number | string
export type Flag = boolean | number | string

// Members and sign-in

export type MemberRecord = Partial<UserState> & Record<string, any>

export interface PasswordLoginParam {
  username?: string
  password?: string
  verifyCode?: string
  terminal?: string
  mobileAreaNum?: string
}

/** The member's data in the response of a sign-in. The full record is loaded afterwards. */
export interface SignedInMember {
  id?: Id
  memberCode?: string
  token?: string
  packageNoticeMessage?: string
}

export interface ImageCode {
  imageUrl?: string
  text?: string
  /** Lifetime in seconds. */
  ttl?: number
}

export interface MemberRegistParam {
  account?: string
  passwd?: string
  confirmPasswd?: string
  phoneNo?: string
  smsCode?: string | null
  email?: string
  emailCode?: string
  defaultCountryCode?: string
  source?: string
  inviteCode?: string
  csPersonCode?: string
  shopId?: Id
}

export interface ThirdPartyLoginParam {
  hideToastTip?: boolean
  createAccount?: boolean
  username?: string
  password?: string
  token?: string
  userInfo?: Record<string, unknown>
}

export interface UserDevice {
  id?: Id
  userId?: Id
  cid?: string
  mobileModel?: string
  lastLoginTime?: string
}

export interface CustomerSources {
  renderParams?: { source?: { label: string; value: string }[] }
}

// Parcels and warehouses

/** A declared goods line, as entered. */
export interface MemberPackageDetail {
  itemName?: string
  itemEnName?: string
  itemQty?: string
  itemPrice?: string
}

export interface PackageImage {
  id?: Id
  firstWaybillNo?: string
  url: string
  resizeUrl?: string
  thumbnailUrl?: string
}

/** A parcel in a warehouse, or in transit to it. Weights in grams, sizes in centimetres, prices in yuan. */
export interface MemberPackage {
  id: Id
  memberPackageNo?: string
  firstWaybillNo?: string
  tailWaybillNo?: string | string[]
  tailWaybillNoList?: string[]
  companyCode?: string
  warehouseCode?: string
  warehouseName?: string
  /** State code; compared as a string. */
  packageStatus?: string
  packageStatusName?: string
  /** `itemName`, `itemEnName`, `itemQty` and `itemPrice` are comma-separated, with one value per type of goods. */
  itemName?: string
  itemEnName?: string
  itemQty?: string
  itemPrice?: string
  itemType?: string
  itemTypeName?: string
  totalItemQty?: Amount
  totalAmount?: Amount
  length?: Amount
  width?: Amount
  height?: Amount
  grossWeight?: Amount
  throwWeight?: Amount
  expressCompanyName?: string
  ibReceiptTime?: string
  ibPutawayTime?: string
  storageArticleDesc?: string
  itemCustomsCode?: string
  customerRemark?: string
  remark?: string
  advanceAmount?: Amount
  trajectoryInfo?: unknown
  detailList?: MemberPackageDetail[]
  memberPackageDetailList?: MemberPackageDetail[]
  isCanCollection?: boolean
  imagePaths?: PackageImage[]
}

interface PackageFilters {
  pageSize?: number
  hasNextPage?: boolean
  keyword?: string
  warehouseCode?: string
  packageStatusList?: string[]
  /** Columns to sort by, in descending order. */
  descList?: string[]
}

/** Query of the parcel lists. `pageNum` counts from 1, like the pages of the back end; `pageNo` counts from 0. */
export interface PackageQuery extends PackageFilters {
  pageNum?: number
  param?: PackageFilters & { pageNo?: number; hideToastTip?: boolean | 1 }
}

export interface PackageStatsGroup {
  statsGroupCode?: string
  packageQty?: Amount
}

export interface WarehousePackageCount {
  warehouseCode: string
  warehouseName?: string
  packageQty?: Amount
}

export interface PackageForecast {
  firstWaybillNo: string
  waybillNo?: string
  itemCustomsCode?: string
  remark?: string
  forecastTotalPiece?: Amount
  warehouseCode?: string
  warehouseName?: string
  detailList: MemberPackageDetail[]
  plfFullfillOrderno?: string
  plfCode?: string
}

export interface PackageForecastResult {
  firstWaybillNo: string
  status: Flag
  message?: string
}

interface ContactAddress {
  warehouseCode?: string
  warehouseName?: string
  contactName?: string
  contactMobile?: string
  contactPhone?: string
  contactEmail?: string
  contactFax?: string
  country?: string
  province?: string
  city?: string
  district?: string
  address?: string
  cardNo?: string
  postCode?: string
}

export interface WarehouseEntry extends ContactAddress {
  id?: Id
  /** Alternative field names in some records. */
  wareHouseName?: string
  person?: string
  phone?: string
  shortCode?: string
  description?: string
  concatInfos?: (ContactAddress & { area?: string })[]
}

// Addresses

export interface UserAddress {
  id?: Id
  addressId?: Id
  /** 0 delivery, 1 self-pickup. */
  addressType?: Id
  addressTypeName?: string
  userRealname?: string
  userMobile?: string
  userPhone?: string | null
  country?: string
  province?: string
  city?: string
  district?: string
  detailAddress?: string
  postCode?: string
  cardTypeCode?: string
  cardType?: string
  cardTypeName?: string
  cardNo?: string
  email?: string
  defaultState?: Id
  ztAddrDealerShopId?: Id | null
  ztAddrSiteCode?: string | null
  siteCode?: string
  address?: string
  /** 0 waits for review, 2 has a remark from the review. Neither address can be selected. */
  auditStatus?: Id
  auditStatusName?: string
  auditRemark?: string
  auditStatusTips?: string
  concatInfos?: { contactName?: string; contactMobile?: string }[]
}

export interface CardType {
  cardTypeCode: string
  cardTypeName?: string
  showSequence?: Amount
}

/** A self-pickup outlet of the shop. */
export interface PickupPoint {
  id?: Id
  siteCode?: string
  siteName?: string
  dealerShopId?: Id
  country?: string
  province?: string
  city?: string
  district?: string
  detailAddress?: string
  postCode?: string
  contactMobile?: string
  contactPhone?: string
  /** Limit in kilograms. */
  maxPackageWeight?: Amount
  status?: Flag | null
  remark?: string
}

export interface PickupPointQuery {
  dealerShopId?: Id
  country?: string
  province?: string
  city?: string
  district?: string
  pickupPointMode?: string
  detailAddress?: string
}

/** A region of the address library. */
export interface AreaNode {
  id: Id
  code?: string
  divisionName?: string
  aliasName?: string
  [field: string]: unknown
}

export interface AreaQuery {
  param?: {
    returnAliasName?: Flag
    parentId?: Id
    status?: Flag
    divisionLevel?: Id
  }
}

// Routes and quotes

export interface DestinationCountry {
  country?: string
  currencyName?: string
  currencyCode?: string
  /** JSON of the declaration rules. */
  declarationInfoRule?: string
  usePostCodeFlag?: boolean
  /** 1: an address needs the number of an identity document. Other truthy values: the number is recommended. */
  userIdentifyFlag?: unknown
}

/** An option of one level of the route selection. `attrValue` is the option's code, `userDef1` its name. */
export interface ServiceAttrOption {
  attrValue?: string
  userDef1?: string
  userDef2?: string
  [field: string]: unknown
}

export interface RouteChoice {
  level1?: string
  level2?: string
  level3?: string
  level4?: string
  productType?: Id
  memberOrderIdList?: Id[]
  ztAddrSiteCode?: string | null
  province?: string
  city?: string
  district?: string
}

export interface LogisticService {
  id: Id
  code?: string
  name?: string
  minFreightTips?: string
  estimatedTimeTips?: string
  cargoTypeName?: string
  cargoTypeCode?: string
  freightTypeName?: string
  freightTypeCode?: string
  carrierName?: string
  carrierCode?: string
}

export interface ServiceProduct {
  id: Id
  productName?: string
  /** Delivery time in days, or a range of days. */
  timeScope?: string
  lowestPrice?: Amount
  /** HTML. */
  productDesc?: string
  countryList?: { countryName?: string }[]
  transportModeList?: { transportModeName?: string }[]
  carrierList?: { carrierName?: string }[]
  customsTypeList?: { customsTypeName?: string }[]
  /** `value` contains the price bands as JSON. */
  productCal?: { value?: string }
}

export interface ServiceCountry {
  id?: Id
  code?: string
  countryCode?: string
  country?: string
  aliasName?: string
  name?: string
  countryName?: string
}

export interface RouteQuote {
  id: Id
  productName?: string
  carrierList?: string[]
  timeScope?: string
  price?: Amount
  freightType?: string
}

export interface QuoteQuery {
  warehouseCode?: string
  countryCode?: string
  /** In kilograms, unlike the weights of parcels and orders. */
  weight?: Amount
  cargoTypeCode?: string
  goodType?: Id
  goodCode?: string
}

// Shipping orders

/** Fees of quotes and orders. The fields that end in `Detail` are JSON strings. */
export interface ShippingFees {
  freightFeeDetail?: string
  destDivisionName?: string
  destDivisionAmount?: Amount
  customerAddressSurchargeFeeRemark?: string
  taxPremiumAmount?: Amount
  compensationPremiumAmount?: Amount
  packageAmount?: Amount
  packageAdvanceAmount?: Amount
  packageWarehouseRentalAmount?: Amount
  advanceAmount?: Amount
  overweightAmount?: Amount
  overlengthAmount?: Amount
  overmaterialAmount?: Amount
  overweightAmountDetail?: string
  overlengthAmountDetail?: string
  overmaterialAmountDetail?: string
  systemServiceAmount?: Amount
  packingAmount?: Amount
  tailFreightAmount?: Amount
  userCouponName?: string
  userCouponFee?: Amount
  integralFee?: Amount
  marketingActivityId?: Id
  marketingActivityName?: string
  marketingActivityDiscountAmount?: Amount
  surchargeAmount?: Amount
  totalAmount?: Amount
  /** Grams. */
  feeWeight?: Amount
  productId?: Id
  serviceProductId?: Id
}

/** The price of a future shipping order, in the shop's currency. */
export interface Quotation extends ShippingFees {
  price?: Amount
  freightAmount?: Amount
  remark?: string
  itemCustomsCodeModel?: Flag
}

export interface QuoteRequest {
  memberOrderIdList?: Id[]
  customerAddressId?: Id
  country?: string
  province?: string
  city?: string
  town?: string
  address?: string
  cargoType?: string
  cargoTypeName?: string
  freightType?: string
  freightTypeName?: string
  carrierCode?: string
  carrierName?: string
  productId?: Id
  serviceProductId?: Id
  orderProcessed?: number
  payType?: number
  /** Set to get the price of an existing order. */
  orderCode?: string | null
  userCouponId?: Id | null
  collectionPrice?: Amount | null
  compensationPrice?: Amount | null
  compensationProductId?: Id
  taxMode?: string
  taxProductId?: Id
  integral?: Amount | null
}

/** The customs declaration of a shipping order, with the member's data for customs. */
export interface Declaration {
  declarationItemName?: string
  declarationItemNameEn?: string
  declarationItemQt?: Amount
  declarationItemPrice?: Amount
  declarationName?: string
  declarationMobilePhone?: string
  declarationCardNo?: string
  declarationTelephone?: string
  declarationZipCode?: string
  declarationAddress?: string
}

/** The shipping order that the consolidation form creates. */
export interface CreateOrderData extends Declaration {
  /** How the warehouse packs the order, which also decides whether it is paid before or after packing. */
  orderProcessed?: number
  payType?: number
  productId?: Id
  productName?: string
  serviceProductId?: Id
  cargoTypeCode?: string
  /** The cargo type's name. `freightType` and `logisticsName` are names, too. */
  cargoType?: string
  freightTypeCode?: string
  freightType?: string
  carrierCode?: string
  carrierName?: string
  currentLogisticServiceDataItemCode?: string
  memberOrderIdList?: Id[]
  packages?: MemberPackage[]
  /** Grams. */
  totalWeight?: number
  price?: Amount
  buyerMessage?: string
  addressId?: Id
  customerAddressId?: Id
  siteCode?: string | null
  name?: string
  mobile?: string
  country?: string
  province?: string
  city?: string
  town?: string
  address?: string
  zipCode?: string
  cardNo?: string
  cardType?: string
  declarationCurrencyCode?: string
  collectionPrice?: Amount
  compensationPrice?: Amount
  taxMode?: string
  integral?: Amount
  userCouponId?: Id
}

export interface CreatedOrderInfo {
  orderCode?: string
  orderId?: Id
  deliveryOrderCode?: string
  payNo?: string
  productId?: Id
  feeWeight?: Amount
}

export interface WorkOrderDTO {
  categoryName?: string
  title?: string
  handleResult?: string
  submitTime?: string
}

export interface ParcelOrderLine extends Partial<MemberPackage> {
  /** Grams. */
  weight?: Amount
  ownerCode?: string
}

export interface ParcelOrder extends ShippingFees {
  id: Id
  orderId?: Id
  orderCode?: string
  deliveryOrderCode?: string
  payNo?: string
  creatorCode?: string
  orderStatus?: string
  orderStatusName?: string
  saleOrderStatus?: Id
  orderState?: Id
  omsState?: Id
  commentState?: Id
  canBeCancelFlag?: Flag
  canBePayFlag?: Flag
  payFlag?: Flag
  packageStatus?: Amount
  payType?: string
  payTypeName?: string
  createTime?: string
  packedTime?: string
  orderProcessed?: Id
  name?: string
  mobile?: string
  country?: string
  countryCode?: string
  province?: string
  city?: string
  district?: string
  area?: string
  address?: string
  detailAddress?: string
  addressType?: number
  description?: string
  shortCode?: string
  warehouseCode?: string
  warehouseName?: string
  ownerCode?: string
  details?: ParcelOrderLine[]
  itemName?: string
  productName?: string
  cargoType?: string
  freightType?: string
  firstWaybillNoList?: string[]
  tailWaybillNoList?: string[]
  logisticsName?: string
  lastTrajectoryDesc?: string
  lastTrajectoryTime?: string
  trajectoryInfo?: unknown
  workOrderDTOS?: WorkOrderDTO[]
  buyerMessage?: string
  /** Weighed by the warehouse, in kilograms. */
  warehouseWeight?: Amount
  /** Grams. */
  totalWeight?: Amount
  currencySymbol?: string
  declarationCurrencyName?: string
  gotAmount?: Amount
  arAmount?: Amount
  codPrice?: Amount
  paymentAmount?: Amount
  preferentialAmount?: Amount
  freight?: Amount
  taxMode?: string
  taxProductId?: Id
  compensationProductId?: Id
  compensationPrice?: Amount
  collectionPrice?: Amount
  destCountryCurrencyName?: string
  destCountryCurrencyCode?: string
  userCouponId?: Id
  integral?: Amount
}

export interface OrderQuery {
  pageNum?: number
  pageSize?: number
  hasNextPage?: boolean
  keyword?: string
  createTimeBegin?: string
  createTimeEnd?: string
  orderStatusNotInList?: string[]
}

export interface OrderStatistics {
  totalOrders?: Amount
  todayOrders?: Amount
  yesterdayOrders?: Amount
  last30DaysOrders?: Amount
}

/** Summary for the home screen and the profile. */
export interface MemberSummary {
  queryCurrentUserFundInfo?: CollectionFundInfo
  queryCurrentUserCouponInfo?: { success?: boolean; totalRecord?: Amount }
  queryMemberPackageStatistics?: PackageStatsGroup[]
  queryOrdersStatistics?: OrderStatistics
  queryUnpaidOrderStats?: { totalQty?: Amount }
  getCustomerGroupsList?: { groupCode?: string; groupName?: string }[]
}

/** The price list by which an order was charged. The bands are in kilograms, the units in grams. */
export interface OrderLineSnapshot {
  productName?: string
  cargoType?: string
  freightType?: string
  carrierName?: string
  details?: {
    minWeight?: Amount
    maxWeight?: Amount
    firstUnitWeight?: Amount
    firstWeightPrice?: Amount
    continuedUnitWeight?: Amount
    continuedWeightPrice?: Amount
  }[]
}

export interface WaybillTrajectory {
  waybillNo?: string
  infoResDTOS?: { outerOpDesc?: string; opTime?: string }[]
}

/** The amounts of an order that was paid in another currency. */
export interface PaySnapshot {
  exchangeRate?: Amount
  currency?: string
  snapshotTotalAmount?: Amount
  serviceChargeType?: string
  serviceChargeConfig?: Amount
  serviceChargeFee?: Amount
}

// Payments

export interface ShippingOrderPayRequest {
  userCouponId?: Id | null
  integral?: Amount | null
  dealerInfoId?: Id
  orderCode?: string
  terminal?: string
  payTerminal?: string
  serviceProductId?: Id
  payOrderCode?: string
  payType: string
  orderId?: Id
  deliveryOrderCode?: string
  param?: { hideToastTip?: boolean | 1 }
  returnPageUrl?: string
  quitUrl?: string
}

export interface PurchaseOrderPayRequest {
  dealerInfoId?: Id
  /** The order number that members see; equal to `orderId`. */
  orderCode?: Id
  terminal?: string
  payTerminal?: string
  payType: string
  orderId?: Id
  purchaseId: Id
  param?: { hideToastTip?: boolean | 1 }
  returnPageUrl?: string
  quitUrl?: string
}

/** The fields that a payment provider needs. They depend on the payment method. */
export interface PayResponseData {
  wxPayAppOrderResult?: Record<string, string>
  paypayAppOrderResult?: { orderId?: string }
  html?: string
  redirectUrl?: string
  payOrderCode?: string
  [field: string]: unknown
}

export interface MallPaymentRequest {
  param: {
    terminal?: string
    payOrderCode?: string
    payType: string
    returnPageUrl?: string
    successUrl?: string
  }
}

export interface ShopPaymentConfig {
  payType: string
  payTypeDisplay?: string
  /** "fix": a fixed amount per payment. Any other value: a fraction of the amount. */
  serviceChargeType?: string
  serviceChargeConfig?: Amount
  payCurrencyCode?: string
  displaySeq?: Amount
  /** The provider's settings as JSON. */
  otherConfigJson?: string
}

export interface RechargeGoodsDetail {
  dealerShopId?: Id
  title?: string
  dealerItemSkuRespDTOS?: { id?: Id; iconUrl?: string; inventory?: Amount }[]
}

/** The only line of an order that recharges the balance. */
export interface RechargeOrderLine {
  dealerShopLivePlanId: null
  dealerShopLiveStreamerId: null
  dealerShopId?: Id
  dealerItemSkuId?: Id
  spItemSkuSpecConfig: string
  /** The amount to recharge, sent as the quantity. */
  buyAmount: number
  dealerItemSpuTitle?: string
  dealerItemSpuIconUrl?: string
  inventory?: Amount
}

export interface PricedRechargeLine extends RechargeOrderLine {
  dealerInfoId: Id | undefined
  dealerItemSpuId: Id | undefined
  price: Amount | undefined
}

export interface ConfirmedOrder {
  confirmOrderSkuRespDTOList?: { dealerInfoId?: Id; dealerItemSpuId?: Id; originalUnitPrice?: Amount }[]
}

// Balance, points and coupons

export interface CollectionFundInfo {
  fundBalance?: Amount
  integral?: Amount
  commission?: Amount
  userAlipayAccount?: string
  [field: string]: unknown
}

export interface BalanceFlow {
  id: Id
  changeFundBalanceAmount?: Amount
  finalFundBalanceAmount?: Amount
  orderDetailRemark?: string
  changeTime?: string
  /** "YYYY-MM", or "--" for a balance change without a time. */
  monthDate: string
  serviceChargeFee?: Amount
  exchangeRate?: Amount
  snapshotTotalAmount?: Amount
  currency?: string
  orderCode?: string
  payOrderCode?: string
}

export interface UserCoupon {
  id: Id
  name?: string
  money?: Amount
  minMoney?: Amount
  /** Grams. */
  minWeight?: Amount
  expireTime?: string
  /** 1 usable, 2 expired, 3 used. */
  status?: Id
}

export interface PointsFlow {
  id: Id
  typeName?: string
  orderCode?: string
  createTime?: string
  changeIntegral?: Amount
}

export interface OfflineRechargeApply {
  id?: Id
  orderCode?: string
  rechargeAmount?: Amount
  rechargeCurrencyAmount?: Amount
  rechargeApplierBankPayVoucherno?: string
  rechargeAttachment?: null
  rechargeTime?: number
  rechargeImageUrl?: string
  rechargeRemarks?: string | null
  shopCurrencyRateId?: Id
  toCurrentValue?: Amount
  formCurrentValue?: null
  email?: string
  companyIdCard?: string
  rechargeApplyTime?: string
  /** 0 pending, 1 approved, 2 rejected. */
  auditState?: Amount
  auditComment?: string
}

export interface WithdrawalApply {
  param: {
    extractAmount: number
    extractType?: string
    extractServiceFeeAmount?: Amount
    extractRealAmount?: number
    extractRemarks?: string
  }
}

// Shop services

export interface ActivePageQuery {
  id?: Id
  url?: string
  pageNo?: number
  pageSize?: number
}

/** `areaData` is the page design as JSON. */
export interface ActivePage {
  id?: Id
  url?: string
  areaData?: string
  [field: string]: unknown
}

export interface Notice {
  id: Id
  title?: string
  /** HTML. */
  content?: string
  startTime?: string
  endTime?: string
  status?: Id
  type?: Id
  linkArg?: string
}

export interface AppShare {
  status?: Id
  shareData?: string
}

/** The upload credentials, without `success` and `data`. */
export interface OssUploadCredentials {
  accessKeyId: string
  accessKeySecret: string
  securityToken: string
}

export interface FeedbackTicket {
  id: Id
  title?: string
  introduction?: string
  /** Comma-separated URLs. */
  picUrls?: string
  status?: 'open' | 'processing' | 'resolved' | 'closed'
  updatedAt?: string
  memberCode?: string
  shopId?: Id
  appType?: string
}

export interface FeedbackMessage {
  id: Id
  feedbackId?: Id
  /** "user" for the member, any other value for the shop. */
  senderType?: string
  senderId?: string
  message?: string
  attachments?: string
  createdAt?: string
}

export interface FeedbackPage<Entry> {
  data?: Entry[]
  total?: Amount
}

/** A marketplace item from a partner's service, without `success` and `data`. */
export interface GoodsView {
  model?: { tpCatalog?: { cid?: Id; cname?: string } }
}
