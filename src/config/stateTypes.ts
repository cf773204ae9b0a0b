import type { ShopSwitches } from '@/base/shopSettings'

/** A link action in the shop's settings or in page designs. */
export interface ClickAction {
  type?: string
  value?: string
}

export interface ThirdPartyBinding {
  thirdParty?: number | string
  thirdPartyId?: string
  jwtToken?: string
}

/** The signed-in member. The store also contains all other fields of the back end's record. */
export interface UserState {
  token: string
  account: string
  avatar: string
  nickname: string
  inviteCode: string
  invitedCode: string
  status: number
  avatarUrl: string
  id: string
  memberCode: string
  roles: unknown[]
  groupCode: string
  fundInfo: Record<string, any>
  realName: string
  mobileNo: string
  contactWay: string
  contactQrCode: string
  extendList: ThirdPartyBinding[]
  userAuthPlatformList: any[]
  userWithdrawalList: any[]
  qebUserData: Record<string, any>
  shopInfo: Record<string, any>
  anchorData: Record<string, any>
  userLevel: number
  initSuccess: boolean
  /** Whether the member's record failed to load at the start. Only `id` and `memberCode` are known then. */
  isRecordMissing: boolean
  isTourists: boolean
  applySuccess: boolean
  mallUserInfo: Record<string, any>
  obligationOrderInfor: Record<string, any>
  email?: string
  shopId?: string | number
  packageNoticeMessage?: string
}

/** Settings of the shop. All settings are optional. */
export interface ShopSettings extends ShopSwitches {
  mallApiUrl?: string
  unloginGuidePosters?: { url: string; link?: ClickAction }[]
  homeFixedButtonConfig?: {
    imageUri?: string
    linkAction?: ClickAction
    initialX?: number
    initialY?: number
    width?: number
    height?: number
    backgroundColor?: string
  }
  localeTextMap?: Record<string, Record<string, string>>
  collectionPriceTitleTipText?: string
  collectionPrice_Illustrate?: string
  clientConfigUrl?: string
  clientConfigs?: any[]
  appOfflineConfig?: { bankName?: string; bankAccount?: string; bankNo?: string }
  regForm?: { hiddenSourceSelect?: boolean }
  defaultPhoneFix?: string
}

export interface ShopInfor {
  id?: string | number
  title?: string
  defaultCurrencyCode?: string
  defaultCurrencySymbol?: string
  defaultLanguage?: string
  openSmsVerify?: number
  offiaccountFollowUrl?: string
  offiaccountFollowData?: { otherJson: ShopSettings; [key: string]: any }
  [key: string]: any
}

export interface ShopCurrencyRate {
  id?: string | number
  fromCurrencyCode: string
  toCurrencyCode: string
  exchangeRate: number | string
  activeFlag?: boolean | number
  deleteFlag?: boolean | number
}

/** Remote configuration of the app, a file that is loaded at the start. */
export interface RemoteConfig {
  version?: number | string
  isHidden?: boolean
  waitPayAccount?: string
  bankName?: string
  bankAccount?: string
  bankNo?: string
  waitPayVideoUrl?: string
  tbGoodsList?: unknown[]
  rmId?: string
  [key: string]: any
}

export interface SiteInfo {
  websiteHomeUrl?: string | null
  customDefWebsiteHomeUrlList?: unknown
  siteCode?: string
  mobile_SITE_NAME?: string
  pc_SITE_NAME?: string
  [key: string]: any
}

export interface AppSliceState {
  createdShopInfor: null
  /** Review mode for app stores: hides third-party sign-ins and the buy button of affiliate goods. */
  hidden: boolean
  loadingBaseInfoSuccess: boolean
  shopInfor: ShopInfor
  siteInfo: SiteInfo
  config: RemoteConfig
  selectedCurrencyCode: string | null
  selectedCurrencySymbol: string | null
  currencyList: ShopCurrencyRate[]
  loadingCurrencyList: boolean
  currencyListError: string | null
}

export interface UserLikes {
  memberCode?: string
  /** Comma-separated category names, newest first. */
  likeTypes?: string
  orderCode?: string
  updatedAt?: string
  [key: string]: any
}

export interface UserLikeState {
  userLikeInfo: UserLikes | null
  loading: boolean
  error: string | null
  lastUpdated: number | null
}

export interface AppState {
  user: UserState
  app: AppSliceState
  userLike: UserLikeState
}
