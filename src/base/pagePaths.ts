/** Where the web front end serves its pages. */
export const h5Prefix = '/apph5'

type ScreensConfig = {
  [routeName: string]: string | ScreensConfig | { path: string; screens: ScreensConfig }
}

const tabPaths = {
  Home: '/',
  Package: '/pages/tabBar/parcel/index',
  Order: '/pages/tabBar/parcel/OrderList',
  Cart: '/pages/tabBar/CartList',
  Profile: '/pages/tabBar/user/index',
}

// A screen that has a second path has a second route, whose name ends in "1".
const stackPaths = {
  Login: '/pages/loginSon/qzlogin',
  Preview: '/pages/active/preview',
  RegSuccess: '/pages/loginSon/regSuccess',
  TbGlobalGoodsDetail: '/pages/mall/tb/goods/TbGoodsDetail',
  CartList: '/pages/mall/CartList',
  PreviewImagesScreen: '/pages/previewImages',
  ConfirmationTbGlobalOrder: '/pages/mall/tbGlobal/ConfirmationTbGlobalOrder',
  ForecastMultiple: '/pages/collection/forecast/ForecastMultiple',
  ForecastMultiple1: '/pages/parcel/forecast',
  TbGlobalPaySuccessOrderResult: '/pages/mall/tb/order/TbGlobalPaySuccessOrderResult',
  ActiveDetailPage: '/pages/active/detail',
  UserInfo: '/pages/personalSon/SetInfo',
  SetPassword: '/pages/loginSon/SetOldPassword',
  Settings: '/pages/personalSon/Settings',
  SearchPage: '/pages/mall/tb/goods/Search/SearchPage',
  TbGlobalSearchList: '/pages/mall/tbGlobal/TbGlobalSearchList',
  GoodsShop: '/pages/mall/tbGlobal/TbGlobalStoreDetail',
  ProxyInvite1: '/pages/invite/index',
  ProxyInvite: '/pages/userPages/proxy/invite',
  OrderDetailTbGlobalList: '/pages/mall/tbGlobal/OrderDetailTbGlobalList',
  FindTbGlobalDetail: '/pages/mall/tbGlobal/FindTbGlobalDetailPagePage',
  FavoritedList: '/pages/mall/distributionMall/common/collect',
  FootPrint: '/pages/mall/distributionMall/common/FootPrint',
  PackageList: '/pages/collectiveTransport/ParcelList',
  ParcelDetail: '/pages/collectiveTransport/ParcelDetail',
  DeclarationEditItemForm: '/pages/collectiveTransport/DeclarationEditItemForm',
  CheckSendPackageNew: '/pages/mall/checkSendPackage/new',
  GoodsSelectNew: '/pages/mall/checkSendPackage/goodsSelectNew',
  ResultNew: '/pages/mall/checkSendPackage/resultNew',
  ConsolidationStep3: '/pages/collectiveTransport/InitiationOfConsolidationStep3',
  ParcelOrderDetail: '/pages/collectiveTransport/ParcelOrderDetail',
  ConsolidationUnPayStep3: '/pages/collectiveTransport/InitiationOfConsolidationStepUnPay3',
  OrderPage: '/pages/collectiveTransport/ParcelOrderList',
  PackageManage: '/pages/collectiveTransport/PackageManage',
  PackageManage1: '/pages/tabBar/mall/UmpAppTabs',
  Recharge: '/pages/userPages/recharge/h5Recharge',
  Recharge1: '/pages/userPages/recharge/index',
  BalanceRecord: '/pages/userPages/income',
  Calculation: '/pages/collectiveTransport/ShippingQuotes',
  ServiceProductDetail: '/pages/collectiveTransport/ServiceProductDetail',
  CouponsList: '/pages/userPages/coupons/index',
  PointsIndex: '/pages/userPages/points/index',
  InitiationOfConsolidationStep1: '/pages/collectiveTransport/InitiationOfConsolidationStep1',
  GoldRecharge: '/pages/mall/recharge/gold',
  GoldRechargeList: '/pages/mall/recharge/goldList',
  GoldDetailList: '/pages/mall/recharge/DetailList',
  SetBankCard: '/pages/mall/turnover/SetBankCard',
  TailWaybillNoListLog: '/pages/collectiveTransport/TailWaybillNoListLog',
  ParcelOrderLine: '/pages/collectiveTransport/ParcelOrderLine',
  OrderDetail: '/pages/mall/tbGlobal/OrderDetailTbGlobal',
  OrderLogisticsDetail: '/pages/mall/tbGlobal/OrderLogisticsDetail',
  AddressList: '/pages/userPages/address/list',
  EditAddress: '/pages/userPages/address/EditAddress',
  GoogleLogin: '/pages/loginSon/googleLogin/GoogleLogin',
  CancelAccount: '/pages/personalSon/CancelAccount',
  Feedback: '/pages/userPages/feedback/Feedback',
  FeedbackCreate: '/pages/userPages/feedback/FeedbackCreate',
  ClientPage: '/pages/userPages/client/ClientPage',
  OrderDetailTbGlobalRefund: '/pages/mall/tbGlobal/OrderDetailTbGlobalRefund',
  OrderDetailTbGlobalRefundDetail: '/pages/mall/order/OrderDetailTbGlobalRefundDetail',
  ProxyCenter: '/pages/userPages/proxy/index/ProxyCenter',
  OfflineRecharge: '/pages/userPages/recharge/offline',
  CourierPickupPointList: '/pages/userPages/address/CourierPickupPointList',
  TaobaoOrderInputPage: '/pages/webview/CrawlTaobaoOrderWebview',
  ThirdPartyImportOrderSubmit: '/pages/personalSon/ThirdPartyImportOrderSubmit',
  CrawlPddOrderWebview: '/pages/personalSon/WPddOrderInputPage',
  CrawlXhsProductWebview: '/pages/webview/CrawlXhsProductWebview',
  CrawlGoofishProductWebview: '/pages/webview/CrawlGoofishProductWebview',
  CrawlJdOrderDetailWebview: '/pages/webview/CrawlJdOrderDetailWebview',
  JdOrderDetailTestPage: '/pages/webview/JdOrderDetailTestPage',
  AllPlatformOrderList: '/pages/mall/center/WaitPayList',
  IncomeIndex: '/pages/mall/distributionMall/income/IncomeIndex',
  IncomeHistory: '/pages/mall/distributionMall/income/history',
  TbDistributionMallOrderList: '/pages/mall/distributionMall/order/OrderList',
  TbDistributionMallFansIndex: '/pages/mall/distributionMall/fans/FansIndex',
  TbDistributionInviteShare: '/pages/mall/distributionMall/invite/invite',
  DistributionMallCategory: '/pages/mall/distributionMall/category',
  TbDistributionMallSearchPage: '/pages/mall/distributionMall/search/result',
  TbDistributionMallSearchPage1: '/pages/mall/distributionMall/search/index',
  TbDistributionMallTab: '/pages/mall/distributionMall/index',
  TbGlobalIndex: '/pages/mall/tbGlobal/index',
  TbDistributionGoodsDetail: '/pages/mall/good/common/detail',
  DistributionMallFindLink: '/pages/mall/distributionMall/FindMallGoodsLink',
  DistributionMallFindLinkOAuth: '/pages/mall/distributionMall/OAuth',
  ClientPage1: '/pages/businessSon/chatCenter',
  ActiveDetailPage1: '/pages/active/WebRenderDetail',
  AlibabaGoodsDetail: '/pages/mall/good/detail1688/Detail1688',
  AlibabaOrderList: '/pages/mall/Purchase1688/OrderDetail1688List',
  AlibabaOrderDetail: '/pages/mall/Purchase1688/OrderDetail1688',
  AlibabaOrderConfirm: '/pages/mall/Purchase1688/Confirmation1688Order',
  AlibabaFindDetail: '/pages/mall/Purchase1688/Find1688DetailPage',
  AlibabaCartList: '/pages/mall/Purchase1688/OrderDetail1688CartList',
  AlibabaStoreDetail: '/pages/mall/Purchase1688/P1688StoreDetail',
  AlibabaMallIndex: '/pages/mall/Purchase1688/index',
  ManualWaitPaySubmit: '/pages/mall/center/ManualWaitPaySubmit',
  XfishWaitPaySubmit: '/pages/mall/center/XfishWaitPaySubmit',
  InvoiceIssue: '/pages/userPages/invoice/InvoiceIssue',
  InvoiceIssueApply: '/pages/userPages/invoice/InvoiceIssueApply',
  InvoiceOrderDetail: '/pages/userPages/invoice/InvoiceOrderDetail',
  InvoiceHistory: '/pages/userPages/invoice/InvoiceHistory',
  InvoiceDetail: '/pages/userPages/invoice/InvoiceDetail',
  InvoiceTitleList: '/pages/userPages/invoice/InvoiceTitleList',
  InvoiceTitleEdit: '/pages/userPages/invoice/InvoiceTitleEdit',
  WarehouseList: '/pages/warehouse/list',
  WarehouseList1: '/pages/userPages/warehouse/list',
  FindTrajectory: '/pages/userPages/findTrajectory/index',
  PayOrderPanel: '/pages/mall/order/PayOrderPanel',
}

/** Screens that no page address opens. */
type RouteWithoutPath =
  | 'MainTabs'
  | 'WebView'
  | 'FacebookLogin'
  | 'FindUserPswByEmail'
  | 'NoticesList'
  | 'CrawlTaobaoWebView'
  | 'Crawl1688OrderWebview'
  | 'CrawlJdOrderWebview'
  | 'OrderInputTaobaoPage'
  | 'PackageOrderList'
  | 'ProxyWithdrawal'
  | 'ProxyWithdrawalApplyRecord'
  | 'OfflineApplyRecord'

export type StackRouteName = keyof typeof stackPaths | RouteWithoutPath
export type RouteName = keyof typeof tabPaths | StackRouteName

/**
 * What the screens are handed. Features add theirs to this table in their `screens.ts`; a screen that is not in it takes
 * nothing, and one that can do without says `| undefined`.
 */
// eslint-disable-next-line @typescript-eslint/no-empty-object-type
export interface ScreenParams {}

export type ParamsOf<Name extends RouteName> = Name extends keyof ScreenParams
  ? ScreenParams[Name]
  : undefined

/**
 * What follows the name of a screen in a call that opens it. Page designs, links and messages name screens at run time:
 * where that may be any `RouteName`, any record can follow.
 */
export type Handed<Name extends RouteName, Options = never> =
  undefined extends ParamsOf<Name>
    ? [params?: ParamsOf<Name>, options?: Options]
    : [params: ParamsOf<Name>, options?: Options]

type AllParams = { [Name in RouteName]: ParamsOf<Name> }

declare global {
  // Here the navigation looks for the names of screens and what they are handed.
  namespace ReactNavigation {
    // eslint-disable-next-line @typescript-eslint/no-empty-object-type
    interface RootParamList extends AllParams {}
  }
}

const root = h5Prefix.slice(1)

/** Route names and their addresses, as the page's navigation reads them. */
export const pageScreensConfig: ScreensConfig = {
  MainTabs: { path: root, screens: tabPaths },
  ...Object.fromEntries(Object.entries(stackPaths).map(([name, path]) => [name, root + path])),
}

const pathKey = (path: string) =>
  path.startsWith('/') ? path : `/${path.replace(`${root}/`, '').replace(/^h5\//, '')}`

/** The other way round: page path to route name. */
export function generatePageMapFromScreensConfig(config: object): Record<string, RouteName> {
  const map: Record<string, RouteName> = {}
  const visit = (name: string, entry: unknown) => {
    if (typeof entry === 'string') map[pathKey(entry)] = name as RouteName
    if (typeof entry !== 'object' || !entry) return
    const members = 'path' in entry && 'screens' in entry ? entry.screens : entry
    for (const [member, inner] of Object.entries(members ?? {})) visit(member, inner)
  }
  visit('', config)
  return map
}

export const pageMap = generatePageMapFromScreensConfig(pageScreensConfig)

/** The route of a bare page path, whatever its letter case. */
export function getPageName(path: string): RouteName | undefined {
  const wanted = path.toLowerCase()
  const key = Object.keys(pageMap).find((known) => known.toLowerCase() === wanted)
  return key ? pageMap[key] : undefined
}

/** Tabs that this client does not show, and the screens that hold the same. */
export const screensOfHiddenTabs: Partial<Record<RouteName, RouteName>> = {
  Package: 'PackageList',
  Order: 'OrderPage',
  Cart: 'CartList',
}
