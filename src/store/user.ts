import { createAsyncThunk, createSlice, type PayloadAction } from '@reduxjs/toolkit'

import { deepMerge } from '@/base/deepMerge'
import { localStorage } from '@/base/storage'
import { PLK_THIRD_PARTY_KEY, tokenKey } from '@/config/site'
import type { AppState, ThirdPartyBinding, UserState } from '@/config/stateTypes'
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
  isTourists: false,
  applySuccess: false,
  mallUserInfo: {},
  obligationOrderInfor: {},
}

/** The member's binding to one outside account. */
export const getThirdPartyData = (
  member: { extendList?: ThirdPartyBinding[] } | undefined,
  key: number | string,
): ThirdPartyBinding | undefined => member?.extendList?.find((binding) => binding.thirdParty === key)

export interface LoginRequest {
  username: string
  password: string
  ___reloadData?: unknown
  [field: string]: unknown
}

export const login = createAsyncThunk('user/login', async ({ ___reloadData, ...request }: LoginRequest) => {
  const answer = await mainApi.getpwdLogin({ ...request, username: request.username.trim() })
  if (!answer?.data?.id) throw new Error(answer?.msg || answer?.message || 'Login failed')
  const member = (await mainApi.getUserInfo()).data ?? {}
  return { ...member, token: answer.qzToken ?? '' } as MemberRecord
})

export const getInfo = createAsyncThunk('user/getInfo', async () => {
  const token = localStorage.getItem(tokenKey)
  if (!token) return { response: { data: {} as MemberRecord }, token: '' }
  const reply = await mainApi.getUserInfo()
  return { response: { data: { ...reply.data } as MemberRecord }, token }
})

export const getInfoToMallUserInfo = createAsyncThunk('user/getInfoToMallUserInfo', async (_: void, { dispatch }) => {
  const { response } = await dispatch(getInfo()).unwrap()
  return (await collectionUserToMallUser(response.data)) as Record<string, any>
})

export const getQebUserInfo = createAsyncThunk('user/getQebUserInfo', async (_: void, { getState }) => {
  if (!localStorage.getItem(tokenKey)) throw new Error('请先登录')
  try {
    return (await mainApi.queryCollectionCurrentUser({})).data ?? {}
  } catch (error) {
    const binding = getThirdPartyData((getState() as AppState).user, PLK_THIRD_PARTY_KEY)
    if (!binding?.thirdPartyId) throw error
    return { ...binding, memberCode: binding.thirdPartyId }
  }
})

export const getAnchorData = createAsyncThunk('user/getAnchorData', async () => {
  if (!localStorage.getItem(tokenKey)) return {}
  return (await mainApi.queryDealerShopLiveInfoList({ param: {} })).data?.[0] ?? {}
})

/** The state after a member record has arrived. Nothing of another member may show through. */
function mergeMember(state: UserState, record: MemberRecord, token: string, nickname: string): UserState {
  const isOther = Boolean(state.id && record.id) && String(state.id) !== String(record.id)
  const before = isOther ? { initSuccess: state.initSuccess } : state
  return deepMerge(initUserState, before, {
    ...record,
    extendList: record.extendList ?? [],
    userAuthPlatformList: record.userAuthPlatformList ?? [],
    userWithdrawalList: record.userWithdrawalList ?? [],
    avatar: record.shopInfo?.logoUrl ?? '',
    avatarUrl: record.avatarUrl ?? '',
    invitedCode: record.invitedCode ?? '',
    mallUserInfo: record.mallUserInfo?.id ? record.mallUserInfo : isOther ? {} : state.mallUserInfo,
    token,
    nickname,
  })
}

/** The state after a password sign-in. */
export function signedIn(state: UserState, { token, ...record }: MemberRecord): UserState {
  return { ...mergeMember(state, record, token ?? '', record.nickname ?? ''), initSuccess: true }
}

const slice = createSlice({
  name: 'user',
  // Signing out must not bring back the token of the start, so it is no part of the initial record.
  initialState: (): UserState => ({ ...initUserState, token: localStorage.getItem(tokenKey) ?? '' }),
  reducers: {
    clearUser: () => initUserState,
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
      .addCase(getInfoToMallUserInfo.fulfilled, (state, { payload }) => {
        state.mallUserInfo = payload
      })
      .addCase(getQebUserInfo.fulfilled, (state, { payload }) => {
        state.qebUserData = payload
      })
      .addCase(getAnchorData.fulfilled, (state, { payload }) => {
        state.anchorData = payload
      }),
})

export const { clearUser, setObligationOrder } = slice.actions
export const userReducer = slice.reducer
