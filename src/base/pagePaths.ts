/** Path prefix of the web app. */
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

// A screen with two paths has a second route, whose name ends in "1".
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

/** Routes without a fixed path. On the web, the path is the route's name. */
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
 * The params of each screen. Features add the params of their screens in `screens.ts`. Screens that are missing here
 * have no params; `| undefined` makes params optional.
 */
// eslint-disable-next-line @typescript-eslint/no-empty-object-type
export interface ScreenParams {}

export type ParamsOf<Name extends RouteName> = Name extends keyof ScreenParams
  ? ScreenParams[Name]
  : undefined

/**
 * The arguments after the screen's name in a call that opens it. If the name is only known at run time (page designs,
 * links, push messages), any params are allowed.
 */
export type ScreenArgs<Name extends RouteName, Options = never> =
  undefined extends ParamsOf<Name>
    ? [params?: ParamsOf<Name>, options?: Options]
    : [params: ParamsOf<Name>, options?: Options]

type AllParams = { [Name in RouteName]: ParamsOf<Name> }

declare global {
  // React Navigation reads the types of routes and params from here.
  namespace ReactNavigation {
    // eslint-disable-next-line @typescript-eslint/no-empty-object-type
    interface RootParamList extends AllParams {}
  }
}

const root = h5Prefix.slice(1)

/** Route names and their paths, in the format of React Navigation's `linking` option. */
export const pageScreensConfig: ScreensConfig = {
  MainTabs: { path: root, screens: tabPaths },
  ...Object.fromEntries(Object.entries(stackPaths).map(([name, path]) => [name, root + path])),
}

const pathKey = (path: string) =>
  path.startsWith('/') ? path : `/${path.replace(`${root}/`, '').replace(/^h5\//, '')}`

/** Maps each path to its route name. */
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

/** Returns the route of a path without prefix and query. Ignores upper and lower case. */
export function getPageName(path: string): RouteName | undefined {
  const wanted = path.toLowerCase()
  const key = Object.keys(pageMap).find((known) => known.toLowerCase() === wanted)
  return key ? pageMap[key] : undefined
}

/** Tabs that this app doesn't show, each with the screen that has the same content. */
export const screensOfHiddenTabs: Partial<Record<RouteName, RouteName>> = {
  Package: 'PackageList',
  Order: 'OrderPage',
  Cart: 'CartList',
}
