/*
 * Declares the requests that sign members in, register them, and read or change the member's
 * record, customer bindings and push devices. Most entries are a path plus options handed to
 * `post`, which builds the callable operation. Password sign-in is wrapped in a function of its
 * own, because a successful reply must also fill local storage and the session before the sign-in
 * events go out. The two reads of the current member get a page of records from the back end and
 * reduce it to one record.
 */
import { Platform } from 'react-native'

import { $emit } from '@/base/events'
import { setSessionMember } from '@/base/session'
import { localStorage } from '@/base/storage'
import { collectionBaseURL, getShopId, joinUrl, lineReturnSite } from '@/config/site'
import { pageOrigin } from '@/config/pageOrigin'

import type { ApiResponse, PageListResult } from '../response'
import { plainGet, plainHeaders } from '../mainRequest'
import type { RequestOptions } from '../operation'
import { cacheTags, get, post } from './rows'
import type {
  CustomerSources,
  ImageCode,
  MemberRecord,
  MemberRegistParam,
  PasswordLoginParam,
  SignedInMember,
  ThirdPartyLoginParam,
  UserDevice,
} from './types'

const isWeb = Platform.OS === 'web'
/**
 * Used by `sendPassword` and `loginNoCheck`, which declare their bodies as form fields.
 */
const formEncoded = () => ({ 'Content-Type': 'application/x-www-form-urlencoded' })

/**
 * The shop id is read when a request builds its headers, not when the module loads. Keep calls to
 * this function inside callbacks for that reason.
 */
const providerHeaders = (provider: string) => ({
  'oauth2-sourcePlatform': provider,
  'dp-shopId': getShopId(),
})

/**
 * Google and Facebook share one path, so the provider is told apart by the header:
 * `providerLogin('google')` sends `oauth2-sourcePlatform: google`.
 */
const providerLogin = (provider: string) =>
  post<{ param: ThirdPartyLoginParam }, SignedInMember>('/portal/v2/auth/thirdPartyLogin', {
    signsIn: true,
    // Adds the platform, such as "ios" or "web", which the request for Google's authorization link
    // goes without.
    headers: () => ({ ...providerHeaders(provider), 'oauth2-mobileModel': Platform.OS }),
  })

const sendPassword = post<PasswordLoginParam, SignedInMember>('/portal/auth/login', {
  signsIn: true,
  headers: formEncoded,
  // `shopId` comes last and so replaces one passed by the caller. Without input, the body stays
  // undefined instead of holding a lone shop id.
  body: (input) => input && { ...input, shopId: getShopId() },
})

/** Signs a member in with a password. The event "member-signed-in" starts push messages and the parcel notice. */
async function getpwdLogin(
  input?: PasswordLoginParam,
  settings?: RequestOptions,
): Promise<ApiResponse<SignedInMember>> {
  const reply = await sendPassword(input, settings)
  // Failed sign-ins resolve as well, so success is checked here. A successful reply without data
  // counts as not signed in and is returned without storage or events.
  const member = reply?.success ? reply.data : undefined
  if (!member) return reply
  // The member code and the session's member are set before the events, since listeners that read
  // them could otherwise find the values of an earlier member.
  if (member.memberCode) localStorage.setItem('ucode', member.memberCode)
  if (member.id) setSessionMember(member.id)
  $emit('user-login')
  $emit('member-signed-in', member)
  return reply
}

/**
 * Replaces the page by its first record: `{ success: true, data: { dataList: [a, b] } }` becomes
 * `{ success: true, data: a }`. An empty page leaves `data` undefined and keeps the other fields
 * of the reply.
 */
const memberOf = (reply?: ApiResponse<PageListResult<MemberRecord>>): ApiResponse<MemberRecord> => ({
  ...reply,
  data: reply?.data?.dataList?.[0],
})

/**
 * Shared by both variants of `getGoogleAuthorizationUrl`. The web passes the bare path to `get`,
 * while native apps join it to `collectionBaseURL` and send it through `plainGet`, with the
 * provider's headers overriding equal names in `plainHeaders`.
 */
const googleAddressPath = '/portal/v2/auth/getAuthorizationUrl'

/**
 * `read: true` marks requests that may be repeated. The ones that send an SMS or e-mail code lack
 * it, since a retry would send a second message. Requests that change the member's record name
 * `cacheTags.member` as stale; a new one of that kind needs the same.
 */
export const authOperations = {
  // Sign-in and registration
  getpwdLogin,
  loginNoCheck: post<
    { username: string; password: string; shopId?: string },
    SignedInMember & { success?: boolean }
  >('/portal/auth/loginNoCheck?d=', { signsIn: true, headers: formEncoded, cache: 'loginNoCheck' }),
  getLoginNoCheckPwd: post('/portal/auth/getLoginNoCheckPwd', { read: true }),
  getImgCode: post<object, ImageCode>('/portal/auth/getImgCode', { read: true }),
  validateImgCode: post('/portal/auth/validateImgCode'),
  sendSmsCode: post<{ param: { shopId?: string; phoneNo: string; verifyCode?: string } }>(
    '/portal/auth/sendSmsCode',
  ),
  validateSmsCode: post('/portal/auth/validateSmsCode'),
  queryByAccount: post('/portal/auth/queryByAccount', { read: true }),
  verifyMemberPhoneExists: post<{ param: { shopId?: string; phoneNo: string } }>(
    '/portal/auth/verifyMemberPhoneExists?iscollectionurl=true',
    { read: true },
  ),
  H5Regist: post<{ param: MemberRegistParam }>('/portal/auth/regist/member', { signsIn: true }),
  registMemberWithEmail: post<{ param: MemberRegistParam }>('/portal/auth/regist/memberwithemail', {
    signsIn: true,
  }),
  sendEmailVerificationCode: post<{ param: { email: string; shopId?: string } }>(
    '/portal/auth/sendEmailVerificationCode',
  ),
  verifyEmailCode: post<{ param: { email: string; code: string; shopId?: string } }>(
    '/portal/auth/verifyEmailCode',
  ),
  loginWithEmailVerificationCode: post<
    { param: { email: string; code: string; shopId?: string } },
    SignedInMember
  >('/portal/auth/loginWithEmailVerificationCode', { signsIn: true }),
  restPasswordByEmail: post<{ param: { email: string; code: string; newPassword: string; shopId?: string } }>(
    '/portal/auth/restPasswordByEmail',
  ),
  getLineLoginLink: post<void>('/portal/auth/line/getConfig', {
    read: true,
    // The web passes the origin of the current page. Native apps, or a page with an empty origin,
    // fall back to `lineReturnSite`.
    body: () => ({ param: { shopId: getShopId(), host: (isWeb && pageOrigin()) || lineReturnSite } }),
  }),
  lineLogin: post<{ param: { lineId?: string; accessToken?: string; shopId?: string } }, SignedInMember>(
    '/portal/auth/line/loginByApp?d=',
    { signsIn: true },
  ),
  wechatLogin: post<{ param: Record<string, unknown> }, SignedInMember>(
    '/portal/wechat/oauth2/loginByApp?d=',
    { signsIn: true },
  ),
  googleLogin: providerLogin('google'),
  facebookLogin: providerLogin('facebook'),
  getGoogleAuthorizationUrl: isWeb
    ? get(googleAddressPath, { headers: () => providerHeaders('google') })
    : (): Promise<ApiResponse> =>
        plainGet(joinUrl(collectionBaseURL, googleAddressPath), {
          ...plainHeaders,
          ...providerHeaders('google'),
        }),

  // The member
  getUserInfo: post<unknown, MemberRecord>(
    '/portal/user/queryCurrentUser?uncollection=true&untransfer=true',
    {
      read: true,
      // Input from the caller is ignored: the body is an empty object.
      body: () => ({}),
      singleCache: 'getUserInfoCacheData',
      // A missing reply becomes an empty member, so `reply.data` can be read without a check.
      // After an empty page, `data` is still undefined.
      complete: (reply) => (reply ? memberOf(reply) : { data: {} }),
    },
  ),
  queryCollectionCurrentUser: post<object, MemberRecord>('/portal/user/queryCurrentUser?untransfer=true', {
    read: true,
    cache: 'queryCollectionCurrentUser',
    complete: memberOf,
  }),
  updateUser: post<{ param: MemberRecord }>('/portal/user/update?untransfer=true', {
    stale: cacheTags.member,
  }),
  modifyPwd: post<{ param: { id?: string; password: string; pwd1: string; pwd2: string } }>(
    '/portal/user/pwd/modify?untransfer=true',
  ),
  bindPhone: post<{ phoneNo: string; smsCode: string }>('/user/bindPhone', {
    stale: cacheTags.member,
  }),
  bindUserEmail: post<{ email: string; emailCode: string }>('/portal/user/bindUserEmail?untransfer=true', {
    stale: cacheTags.member,
  }),

  // Customer records and bindings
  queryCustomerInfo: post<object, { taoBaoUid?: string }>('/customerInfo/queryCustomerInfo?d=', {
    read: true,
  }),
  getCustomerSource: post<object, CustomerSources>('/customerInfo/getCustomerSource', {
    read: true,
    translate: [['data.renderParams.source', 'label']],
    systemText: 1,
  }),
  generateOauth2BindCode: post<object, string>('/customerInfo/generateOauth2BindCode'),
  generateTaobaoBindLink: post<object, string>('/customerInfo/generateTaobaoBindLink'),

  // Devices that receive push messages
  getUserDeviceList: post<{ param: UserDevice }, UserDevice[]>('/portal/userDevice/userDeviceList', {
    read: true,
    cache: 'userDeviceList',
  }),
  modifyUserDevice: post<{ param: UserDevice }>('/portal/userDevice/modifyUserDevice', {
    cache: 'modifyUserDevice',
    stale: cacheTags.devices,
  }),
}
