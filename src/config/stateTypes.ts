import type { ShopSwitches } from '@/base/shopSettings'

/** A link action of the shop's settings and page designs. */
export interface ClickAction {
  type?: string
  value?: string
}

export interface ThirdPartyBinding {
  thirdParty?: number | string
  thirdPartyId?: string
  jwtToken?: string
}

/** The signed-in member. Further fields of the back end's record stay under their own names. */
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
  /** His record did not come when the client started: of him only his id and his code are known. */
  isUnread: boolean
  isTourists: boolean
  applySuccess: boolean
  mallUserInfo: Record<string, any>
  obligationOrderInfor: Record<string, any>
  email?: string
  shopId?: string | number
  packageNoticeMessage?: string
}

/** The shop's own settings; every one may be absent. */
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

/** The remote configuration file. */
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
  /** Review mode: sign-in with outside accounts and fast orders are hidden. */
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
  /** Category names joined by ",", newest first. */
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
