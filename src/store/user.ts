import {
  createAsyncThunk,
  createSlice,
  type Dispatch,
  type GetThunkAPI,
  type PayloadAction,
} from '@reduxjs/toolkit'

import { deepMerge } from '@/base/deepMerge'
import {
  endSession,
  hasToken,
  requireSameSession,
  SessionChangedError,
  sessionMemberId,
} from '@/base/session'
import { localStorage } from '@/base/storage'
import { PLK_THIRD_PARTY_KEY, tokenKey } from '@/config/site'
import type { AppState, ThirdPartyBinding, UserLikes, UserState } from '@/config/stateTypes'
import { retryOnce } from '@/services/retryOnce'
import { mainApi } from '@/services/mainApi'
import { collectionUserToMallUser } from '@/services/mallRequest'

type MemberRecord = Partial<UserState> & Record<string, any>

export const initUserState: UserState = {
  token: '',
  account: '',
  avatar: '',
  nickname: '',
  inviteCode: '',
  invitedCode: '',
  status: 0,
  avatarUrl: '',
  id: '',
  memberCode: '',
  roles: [],
  groupCode: '',
  fundInfo: {},
  realName: '',
  mobileNo: '',
  contactWay: '',
  contactQrCode: '',
  extendList: [],
  userAuthPlatformList: [],
  userWithdrawalList: [],
  qebUserData: {},
  shopInfo: {},
  anchorData: {},
  userLevel: 1,
  initSuccess: false,
  isRecordMissing: false,
  isTourists: false,
  applySuccess: false,
  mallUserInfo: {},
  obligationOrderInfor: {},
}

/** Returns the link between the member and their account with a third party. */
export const getThirdPartyData = (
  member: { extendList?: ThirdPartyBinding[] } | undefined,
  key: number | string,
): ThirdPartyBinding | undefined =>
  member?.extendList?.find((binding) => String(binding.thirdParty) === String(key))

interface LoginRequest {
  username: string
  password: string
  ___reloadData?: unknown
  [field: string]: unknown
}

/** Creates an action that loads data of the member. `unwrap` throws the original error, not a serialised copy. */
function memberAction<Result, Argument = void>(
  name: string,
  work: (argument: Argument, api: GetThunkAPI<{ rejectValue: unknown }>) => Promise<Result>,
) {
  return createAsyncThunk<Result, Argument, { rejectValue: unknown }>(
    `user/${name}`,
    async (argument, api) => {
      try {
        return await work(argument as Argument, api)
      } catch (error) {
        return api.rejectWithValue(error)
      }
    },
  )
}

/**
 * Loads the member's interests, or returns `undefined` after an error. Interests are stored at the same time as the
 * member, so that goods lists don't first load a visitor's goods.
 */
export async function loadLikes(memberCode: string | undefined): Promise<UserLikes | undefined> {
  try {
    const query = { memberCode, param: { hideToastTip: true } }
    const reply = await mainApi.userLikes(query, { untranslated: true })
    return reply?.data?.memberCode ? reply.data : {}
  } catch (error) {
    console.warn('获取用户喜欢信息失败:', String(error))
  }
}

/** Loads the member's record. Throws if the response has none, because an empty record must not replace known data. */
async function loadMember(): Promise<MemberRecord> {
  // Not sent with `quiet`, because the member must see that their session has expired.
  const { data } = await retryOnce(() => mainApi.getUserInfo())
  if (!data?.id) throw new Error('Login failed')
  return data
}

async function loadMemberWithLikes(token = ''): Promise<MemberRecord> {
  const member = await loadMember()
  return { ...member, token, likes: await loadLikes(member.memberCode) }
}

/**
 * Rolls back a sign-in without a member record. Ends the session as if it had expired, so that drafts and pending
 * payments are restored by the next attempt.
 */
export function abortSignIn(dispatch: Dispatch) {
  endSession({ isExpired: true })
  dispatch(clearUser())
}

/** Signs the member in with a password. Rejects with the error response, if there is one, and the caller shows it. */
export const login = memberAction(
  'login',
  async ({ ___reloadData, ...request }: LoginRequest, { dispatch }) => {
    const reply = await mainApi.getpwdLogin(
      { ...request, username: request.username.trim() },
      { quiet: true },
    )
    if (!reply?.data?.id) throw { msg: reply?.msg, message: reply?.message || 'Login failed' }
    try {
      return await requireSameSession(loadMemberWithLikes(reply.qzToken))
    } catch (error) {
      if (!(error instanceof SessionChangedError)) abortSignIn(dispatch)
      throw error
    }
  },
)

interface MemberResponse {
  response: { data: MemberRecord }
  token: string
  /** Interests are only loaded at a sign-in. */
  likes?: UserLikes
}

export const getInfo = memberAction('getInfo', (isSignIn: boolean | void, { getState }) =>
  requireSameSession(
    (async (): Promise<MemberResponse> => {
      const token = localStorage.getItem(tokenKey)
      if (!token) return { response: { data: {} }, token: '' }
      const data = await loadMember()
      const { user, userLike } = getState() as AppState
      const hasLikes = userLike.userLikeInfo && String(user.id) === String(data.id)
      if (!isSignIn || hasLikes) return { response: { data }, token }
      return { response: { data }, token, likes: await loadLikes(data.memberCode) }
    })(),
  ),
)

/** Loads the mall's record of the member. */
export const getMallUser = memberAction('getMallUser', (_: void, { getState }) =>
  requireSameSession(collectionUserToMallUser((getState() as AppState).user) as Promise<Record<string, any>>),
)

export const getInfoToMallUserInfo = memberAction(
  'getInfoToMallUserInfo',
  async (isSignIn: boolean | void, { dispatch }) => {
    await dispatch(getInfo(isSignIn)).unwrap()
    return dispatch(getMallUser()).unwrap()
  },
)

export const getQebUserInfo = memberAction('getQebUserInfo', async (_: void, { getState }) => {
  if (!hasToken()) throw new Error('请先登录')
  try {
    return (await requireSameSession(mainApi.queryCollectionCurrentUser({}))).data ?? {}
  } catch (error) {
    const binding = getThirdPartyData((getState() as AppState).user, PLK_THIRD_PARTY_KEY)
    if (error instanceof SessionChangedError || !binding?.thirdPartyId) throw error
    return { ...binding, memberCode: binding.thirdPartyId }
  }
})

export const getAnchorData = memberAction('getAnchorData', async () => {
  if (!hasToken()) return {}
  return (await requireSameSession(mainApi.queryDealerShopLiveInfoList({ param: {} }))).data?.[0] ?? {}
})

/**
 * Merges a loaded record into the state. Fields of the former record are removed, since back ends leave out empty
 * fields, and so are all data of another member.
 */
function mergeMember(state: UserState, record: MemberRecord, token: string, nickname: string): UserState {
  const isOtherMember = Boolean(state.id && record.id) && String(state.id) !== String(record.id)
  const { initSuccess, qebUserData, anchorData, obligationOrderInfor } = state
  const fromOtherRequests = { initSuccess, qebUserData, anchorData, obligationOrderInfor }
  const before = isOtherMember ? { initSuccess } : record.id ? fromOtherRequests : state
  return deepMerge(initUserState, before, {
    ...record,
    extendList: record.extendList ?? [],
    userAuthPlatformList: record.userAuthPlatformList ?? [],
    userWithdrawalList: record.userWithdrawalList ?? [],
    avatar: record.shopInfo?.logoUrl ?? '',
    avatarUrl: record.avatarUrl ?? '',
    invitedCode: record.invitedCode ?? '',
    // Page designs read the member code from `qebUserData`.
    qebUserData: { memberCode: record.memberCode, ...record.qebUserData },
    mallUserInfo: record.mallUserInfo?.id ? record.mallUserInfo : isOtherMember ? {} : state.mallUserInfo,
    token,
    nickname,
    isRecordMissing: false,
  })
}

/** Returns the member's state after a password sign-in. */
export function signedIn(state: UserState, { token, likes, ...record }: MemberRecord): UserState {
  return { ...mergeMember(state, record, token ?? '', record.nickname ?? ''), initSuccess: true }
}

const slice = createSlice({
  name: 'user',
  // The stored token is not part of `initUserState`, because signing out must not restore the token.
  initialState: (): UserState => ({ ...initUserState, token: localStorage.getItem(tokenKey) ?? '' }),
  reducers: {
    clearUser: () => initUserState,
    /** Stores the ids of a member whose record failed to load, so that they don't count as a visitor. */
    rememberMember: {
      prepare: () => ({
        payload: { id: sessionMemberId(), memberCode: localStorage.getItem('ucode') ?? '' },
      }),
      reducer: (state, { payload }: PayloadAction<Pick<UserState, 'id' | 'memberCode'>>) => {
        if (!state.id) Object.assign(state, payload, { isRecordMissing: true })
      },
    },
    /** Updates fields that the back end has just saved, in case the member's record fails to reload. */
    changeMember(
      state,
      { payload }: PayloadAction<Partial<Pick<UserState, 'realName' | 'avatarUrl' | 'email'>>>,
    ) {
      Object.assign(state, payload)
    },
    setObligationOrder(state, { payload }: PayloadAction<Record<string, any>>) {
      state.obligationOrderInfor = payload
    },
  },
  extraReducers: (builder) =>
    builder
      .addCase(login.fulfilled, (state, { payload }) => signedIn(state, payload))
      .addCase(getInfo.fulfilled, (state, { payload: { response, token } }) =>
        mergeMember(state, response.data, token, response.data.shopInfo?.title ?? ''),
      )
      .addCase(getMallUser.fulfilled, (state, { payload }) => {
        // If the response has no record, the known record stays.
        if (payload.id) state.mallUserInfo = payload
      })
      .addCase(getQebUserInfo.fulfilled, (state, { payload }) => {
        state.qebUserData = payload
      })
      .addCase(getAnchorData.fulfilled, (state, { payload }) => {
        state.anchorData = payload
      }),
})

export const { changeMember, clearUser, rememberMember, setObligationOrder } = slice.actions
export const userReducer = slice.reducer
