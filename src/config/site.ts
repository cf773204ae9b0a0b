import { Platform } from 'react-native'

import { parseFlags } from '@/base/json'
import { hostOf } from '@/base/links'
import { localStorage } from '@/base/storage'
import { mallTokenKey, qzTokenKey, tokenKey } from '@/base/storageKeys'

import defaults from './appDefaults.json'
import { pageOrigin } from './pageOrigin'
import release from './version.json'

// All settings of a tenant's build. URLs that the environment doesn't set lead to the mock server.

const isWeb = Platform.OS === 'web'
const origin = pageOrigin()
const parseSwitch = (text: string | undefined, fallback: boolean) =>
  text ? text === '1' || text === 'true' : fallback

/** Root URL of the service, without a trailing "/". */
const siteRoot = (process.env.EXPO_PUBLIC_SITE_ROOT || origin).replace(/\/+$/, '')
export { h5Prefix } from '@/base/pagePaths'

/** Joins two parts of a URL with exactly one slash. */
export const joinUrl = (base: string, path: string) =>
  `${base.replace(/\/+$/, '')}/${path.replace(/^\/+/, '')}`

export const requestConfigUrl = `${siteRoot}/api`
export const qebCollectionSite = isWeb ? `${origin}/h5` : `${siteRoot}/h5/`
export const qebCollectionBaseSite = isWeb ? origin : siteRoot
export const collectionBaseURL = `${qebCollectionBaseSite}/api/mall`
export const nowSite = `${siteRoot}/h5/`
export const prodWebSite = `${siteRoot}/h5/`
export const devH5SiteUrl = siteRoot

export const storageRoot = process.env.EXPO_PUBLIC_STORAGE_ROOT || `${siteRoot}/storage`
const agreements = `${siteRoot}/h5/static/html/bulmo`
export const serviceAgreement =
  process.env.EXPO_PUBLIC_SERVICE_AGREEMENT || `${agreements}/bulmo_user_service.html`
export const privacyAgreement =
  process.env.EXPO_PUBLIC_PRIVACY_AGREEMENT || `${agreements}/bulmo_privacy.html`
export const appConfigUrl =
  process.env.EXPO_PUBLIC_APP_CONFIG_URL || `${storageRoot}/app/bulmo/bulmoAppstoreConfig.json`
export const updateManifestUrl =
  process.env.EXPO_PUBLIC_UPDATE_MANIFEST_URL || `${storageRoot}/app/bulmo/bulmoUpdate.json`
/** Ed25519 public key in Base64 that checks the signature of updates. Without this key, no updates are installed. */
export const updatePublicKey = process.env.EXPO_PUBLIC_UPDATE_KEY || ''
export const androidDownloadUrl =
  process.env.EXPO_PUBLIC_ANDROID_DOWNLOAD_URL || `${storageRoot}/app/member.apk`
export const iosDownloadUrl = process.env.EXPO_PUBLIC_IOS_DOWNLOAD_URL || ''

/** Image URLs of the notice strip. Default: the images of the app. */
export const tipIcon = process.env.EXPO_PUBLIC_TIP_ICON || ''
export const tipCloseIcon = process.env.EXPO_PUBLIC_TIP_CLOSE_ICON || ''

/** URL for image uploads. If it is an empty string, the URL is built from bucket and endpoint. */
export const uploadUrl = process.env.EXPO_PUBLIC_UPLOAD_URL ?? storageRoot
export const tokenServiceUrl = process.env.EXPO_PUBLIC_TOKEN_SERVICE_URL || `${requestConfigUrl}/frontserver`
export const urlType: string = process.env.EXPO_PUBLIC_URL_TYPE || 'dev'
export const urlDevBucket = process.env.EXPO_PUBLIC_DEV_BUCKET || 'member-dev'
export const urlprodBucket = process.env.EXPO_PUBLIC_PROD_BUCKET || 'member-prod'
export const uploadEndpoint = process.env.EXPO_PUBLIC_UPLOAD_ENDPOINT || 'storage.example'

/** URL of the mall on a developer's machine, in place of the one in the shop's settings. */
export const developmentMallUrl = process.env.EXPO_PUBLIC_MALL_URL || `${origin}/mallapi`

export { mallTokenKey, qzTokenKey, tokenKey }
export const appTokenKey = mallTokenKey

export const appType = process.env.EXPO_PUBLIC_APP_TYPE || 'memberApp'
export const version = release.number
export const urlScheme = process.env.EXPO_PUBLIC_URL_SCHEME || defaults.urlScheme
export const lineChannelId = process.env.EXPO_PUBLIC_LINE_CHANNEL_ID || ''
export const lineReturnSite = process.env.EXPO_PUBLIC_LINE_RETURN_SITE || siteRoot
export const lineShareHost = process.env.EXPO_PUBLIC_LINE_SHARE_HOST || 'https://line.me'
export const taobaoLogo = process.env.EXPO_PUBLIC_TAOBAO_LOGO || ''
export const miniProgramId = process.env.EXPO_PUBLIC_MINI_PROGRAM_ID || '__UNI__MEMBER'
/** Back end for the goods data of shipping inquiries. */
export const partnerApiUrl = process.env.EXPO_PUBLIC_PARTNER_API_URL || siteRoot
export const affiliateApiUrl = process.env.EXPO_PUBLIC_AFFILIATE_API_URL || ''
export const affiliateAppKey = process.env.EXPO_PUBLIC_AFFILIATE_APP_KEY || ''
/** Origin of the only embedding site that may receive messages. Default: none. */
export const frameHostOrigin = process.env.EXPO_PUBLIC_FRAME_HOST_ORIGIN || ''
/** Origin of the page designer that may preview page designs in a frame of this app. Default: none. */
export const designerOrigin = process.env.EXPO_PUBLIC_DESIGNER_ORIGIN || ''
export const PLK_THIRD_PARTY_KEY = 5
export const loginUrl = '/pages/loginSon/qzlogin'
/** Path of the shopping screen: the shop's offers on native, the mall on the web. */
export const shoppingUrl = isWeb
  ? '/pages/mall/tbGlobal/index'
  : '/pages/tabBar/active/detail1?url=mall-acitve-next&unReloadList=true'
export const collectionPagePrefix = '/pages/userPages'
export const lastPayTimeMinutes = 30
/** The shop's product that members buy to top up their balance. */
export const rechargeItemConfig = {
  dealerInfoId: process.env.EXPO_PUBLIC_RECHARGE_DEALER_ID || '1',
  spItemSpuId: process.env.EXPO_PUBLIC_RECHARGE_ITEM_ID || '1',
}

export const isQeb = true
export const isConcentrationApp = true
export const isGetuiSdk = true

interface AppNativeConfig {
  hideRenderTabBar?: boolean
  hideGoldRecharge?: boolean
  isAndroidForceDeepPage?: boolean
  isSupportDeepPageLogin?: boolean
  isSupportLineLogin?: boolean
  isSupportWechatLogin?: boolean
  isSupportGoogleLogin?: boolean
  isSupportFacebookLogin?: boolean
}
export const appNativeConfig: AppNativeConfig = {
  hideRenderTabBar: true,
  hideGoldRecharge: false,
  isAndroidForceDeepPage: parseSwitch(process.env.EXPO_PUBLIC_ANDROID_DEEP_PAGE, true),
  isSupportDeepPageLogin: true,
  isSupportLineLogin: parseSwitch(process.env.EXPO_PUBLIC_LINE_LOGIN, false),
  isSupportWechatLogin: parseSwitch(process.env.EXPO_PUBLIC_WECHAT_LOGIN, false),
  isSupportGoogleLogin: parseSwitch(process.env.EXPO_PUBLIC_GOOGLE_LOGIN, false),
  isSupportFacebookLogin: parseSwitch(process.env.EXPO_PUBLIC_FACEBOOK_LOGIN, false),
}

interface SiteConfigs {
  defaultDeclarationIsExpanded?: boolean
  isUseLogisticsProduct?: boolean
  isDisabledPreviewOrderPrice?: boolean
  isDisabledWechatShare?: boolean
  isEmailReg?: boolean
  isHaveThiryPayImport?: boolean
  isInitLang?: boolean
  isOpenTbGlobal?: boolean
  isSupportPayMallOrder?: boolean
  maskToLogin?: boolean
  unLoginUrls?: string[]
}
/** Switches of the tenant. `EXPO_PUBLIC_SITE_CONFIGS` adds further ones as JSON. */
const { unLoginUrls, ...switches }: SiteConfigs = {
  defaultDeclarationIsExpanded: true,
  ...(JSON.parse(process.env.EXPO_PUBLIC_SITE_CONFIGS || '{}') as SiteConfigs),
}
export const siteConfigs: SiteConfigs = {
  ...parseFlags(switches, Object.keys(switches) as (keyof typeof switches)[]),
  unLoginUrls,
}

/** Delivery address for the prices in the cart, because members select a warehouse only when they order. */
export const cartPreviewWarehouse = {
  country: '中国',
  province: '广东省',
  city: '深圳市',
  district: '宝安区',
  address: '福永街道凤凰社区兴业二路16号',
  concatInfos: [{ postCode: '518103', contactName: '李文婷', contactMobile: '13800138002' }],
  ...(JSON.parse(process.env.EXPO_PUBLIC_CART_WAREHOUSE || '{}') as object),
}

/** Former paths of screens, which links may still contain, and the current paths. */
export const proxyConfigMap: Record<string, string> = {
  '/pages/tabBar/mall/index': '/',
  '/pages/userPages/address': '/pages/userPages/address/list',
  '/pages/userPages/CourierPickupPointList': '/pages/userPages/address/CourierPickupPointList',
  '/pages/userPages/collectiveTransport/InitiationOfConsolidationStep1':
    '/pages/collectiveTransport/InitiationOfConsolidationStep1',
  '/pages/userPages/collectiveTransport/InitiationOfConsolidationStep3':
    '/pages/collectiveTransport/InitiationOfConsolidationStep3',
  '/pages/userPages/collectiveTransport/ShippingQuotes': '/pages/collectiveTransport/ShippingQuotes',
  '/pages/userPages/collectiveTransport/ServiceProductDetail':
    '/pages/collectiveTransport/ServiceProductDetail',
}

/** Strings in the URLs of the consolidation service. Requests to such URLs have a base URL and a token of their own. */
export const collectionUrlPrefixs = [
  'qzUserOrder',
  'dealer-shop-warehouse',
  'getLoginNoCheckPwd',
  'loginNoCheck',
  'member-package',
  'dealer-shop-warehouse',
  'addressManage',
  'addressLibrary',
  'mallOrder',
  'customerInfo',
  'mallGoods',
  'dealerShopPaymentConfig',
  'userIntegralFlow',
  'dealerShopServiceProduct',
  'sysArgument',
  'console',
  'dealerShop',
  'destCountryConfig',
  '/portal/user/queryCurrentUser',
  '/portal/wechat/oauth2/login',
  '/admin/mallOrder/queryMallOrderDetail',
  '/portal/auth/line/login',
  '/portal/auth/line/loginByApp',
  '/portal/auth/line/bindAndlogin',
  '/portal/auth/line/getConfig',
  '/portal/wechat/oauth2/bindAndlogin',
  '/portal/wechat/oauth2/getConfig',
  '/portal/auth/queryCustomerInfo',
  '/admin/manage/notices/noticesList',
  'getWxSignConfig',
  'userCoupon',
  'marketingActivity',
  '/admin/dealerInfo/getNewAppVersionUpdateRecord',
]

let currentShopId = process.env.EXPO_PUBLIC_SHOP_ID ?? '1001'

export const getShopId = (): string => currentShopId || localStorage.getItem('shopId') || ''

/** The second parameter, the shop's record, is unused, but callers still pass it. */
export function setShopId(id: string | number | undefined, _shop?: unknown) {
  currentShopId = String(id ?? '')
}

export const runtimeFlags = { openaccessjwt: '', isOpenAppMsgDialog: false }

const testSite = process.env.EXPO_PUBLIC_TEST_SITE || siteRoot
const tenantSite = process.env.EXPO_PUBLIC_TENANT_SITE || siteRoot

/** Base URL of the main back end for the web app. */
export function getWebApiBaseUrl(webOrigin = origin): string {
  if (webOrigin.includes('192.168')) return `${devH5SiteUrl || testSite}/api/mall/`
  if (webOrigin.includes(':13005')) return `${prodWebSite.replace(/\/h5\/$/, '')}/api/mall/`
  if (webOrigin.includes('localhost:8036')) return `${tenantSite}/api/mall/`
  return `${webOrigin}/api/mall/`
}

const splitList = (text: string | undefined, fallback: string) => (text || fallback).split(',')
/** Hosts of the marketplaces' goods links, and of their short links. */
export const taobaoDomains = splitList(process.env.EXPO_PUBLIC_TAOBAO_DOMAINS, 'taobao.com,tmall.com')
export const alibabaDomains = splitList(process.env.EXPO_PUBLIC_1688_DOMAINS, '1688.com,alibaba.com')
export const pddDomains = splitList(process.env.EXPO_PUBLIC_PDD_DOMAINS, 'yangkeduo.com,pinduoduo.com')
export const shortLinkDomains = splitList(process.env.EXPO_PUBLIC_SHORT_LINK_DOMAINS, 'tb.cn')

/**
 * Returns the settings of a marketplace whose site the app reads in web views. The site defaults to the mock server.
 */
function marketplace(
  name: string,
  site: string | undefined,
  domains: string | undefined,
  defaultDomains: string,
) {
  const root = (site || `${storageRoot}/market/${name}`).replace(/\/+$/, '')
  return { site: root, domains: [hostOf(root), ...splitList(domains, defaultDomains)] }
}
const jd = marketplace('jd', process.env.EXPO_PUBLIC_JD_SITE, process.env.EXPO_PUBLIC_JD_DOMAINS, 'jd.com')
const w1688 = marketplace('1688', process.env.EXPO_PUBLIC_1688_SITE, undefined, alibabaDomains.join())
const taobao = marketplace('taobao', process.env.EXPO_PUBLIC_TAOBAO_SITE, undefined, taobaoDomains.join())

/**
 * Marketplaces whose sites the app reads in web views. `site` is the root URL; pages and messages of the hosts in
 * `domains` are trusted.
 */
export const marketplaces = {
  pdd: marketplace('pdd', process.env.EXPO_PUBLIC_PDD_SITE, undefined, pddDomains.join()),
  jd: { ...jd, signIn: process.env.EXPO_PUBLIC_JD_SIGN_IN || `${jd.site}/login` },
  w1688: {
    ...w1688,
    /** Server for the signed API requests of the marketplace's site. */
    gateway: process.env.EXPO_PUBLIC_1688_GATEWAY || w1688.site,
    referrer: process.env.EXPO_PUBLIC_1688_REFERRER || `${w1688.site}/`,
    appKey: process.env.EXPO_PUBLIC_1688_APP_KEY || '30968213',
  },
  taobao: {
    ...taobao,
    cartPage: `${taobao.site}/cart/index.html`,
    orderPage: process.env.EXPO_PUBLIC_TAOBAO_ORDER_PAGE || `${taobao.site}/orders.html`,
  },
  xhs: marketplace(
    'xhs',
    process.env.EXPO_PUBLIC_XHS_SITE,
    process.env.EXPO_PUBLIC_XHS_DOMAINS,
    'xiaohongshu.com,xhslink.com',
  ),
  goofish: {
    ...marketplace(
      'goofish',
      process.env.EXPO_PUBLIC_GOOFISH_SITE,
      process.env.EXPO_PUBLIC_GOOFISH_DOMAINS,
      'goofish.com,2.taobao.com',
    ),
    /** Host to which short links lead first, before they redirect to the goods. */
    transitHost: process.env.EXPO_PUBLIC_GOOFISH_TRANSIT_HOST || 'h5.m.goofish.com',
    pictureDomain: process.env.EXPO_PUBLIC_GOOFISH_PICTURE_DOMAIN || 'alicdn.com',
    /** Image that explains how to copy a link in the marketplace's app. */
    linkGuide: process.env.EXPO_PUBLIC_GOOFISH_LINK_GUIDE || `${storageRoot}/market/goofish/link-guide.svg`,
  },
}
