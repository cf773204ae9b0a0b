/*
 * Keeps the member's interests in the Redux store, as one record whose `likeTypes` joins category
 * names with commas. Four async actions come from one factory, so three matchers serve them all:
 * pending sets `loading`, fulfilled replaces the record, and rejected puts a string in `error`.
 * The synchronous reducers change the store alone and send no request. A sign-in resets the state
 * to the new member's interests, and so does loading the member if the payload has `likes`.
 */
import { createAsyncThunk, createSlice, isAnyOf, type PayloadAction } from '@reduxjs/toolkit'

import { requireSameSession } from '@/base/session'
import type { UserLikes, UserLikeState } from '@/config/stateTypes'
import type { ApiResponse } from '@/services/response'
import { mainApi } from '@/services/mainApi'

import { getInfo, login } from './user'

const initUserLikeState: UserLikeState = {
  userLikeInfo: null,
  loading: false,
  error: null,
  lastUpdated: null,
}
const maxLikes = 10
// The back end's message in simplified and in traditional characters, since responses may be converted.
const notFoundMessages = ['未找到用户喜欢数据', '未找到用戶喜歡數據']

/**
 * The filter is needed because splitting an empty string gives `['']`, not an empty array. Names
 * are kept untrimmed: "a,, b" gives "a" and " b".
 */
const likesOf = (record?: UserLikes | null) =>
  (record?.likeTypes ?? '').split(',').filter((name) => name.trim())

const loadLikes = (memberCode: string) => mainApi.userLikes({ memberCode, param: { hideToastTip: true } })

/** Creates an action that rejects with a string: the back end's message or `fallback`. */
function likesAction<Argument>(
  name: string,
  call: (argument: Argument) => Promise<ApiResponse>,
  fallback: string,
) {
  return createAsyncThunk<UserLikes, Argument, { rejectValue: string }>(
    `userLike/${name}`,
    async (argument, { rejectWithValue }) => {
      try {
        const reply = await requireSameSession(call(argument as Argument))
        // A reply without `success` must become a rejection here, since the fulfilled matcher
        // stores its payload as the record unchecked.
        return reply?.success ? (reply.data as UserLikes) : rejectWithValue(reply?.message || fallback)
      } catch (error) {
        return rejectWithValue((error as Error).message || '网络错误')
      }
    },
  )
}

export const fetchUserLikes = likesAction('fetchUserLikes', loadLikes, '获取用户喜欢信息失败')
export const updateUserLikes = likesAction(
  'updateUserLikes',
  (likes: UserLikes) => mainApi.userLikesUpdate(likes),
  '更新用户喜欢信息失败',
)
export const createUserLikes = likesAction(
  'createUserLikes',
  (likes: UserLikes) => mainApi.createUserLikes(likes),
  '创建用户喜欢信息失败',
)

/** Adds the category of opened goods to the front of the member's interests. */
export const addCategoryToUserLikes = likesAction(
  'addCategoryToUserLikes',
  async ({ memberCode, categoryName }: { memberCode: string; categoryName: string }) => {
    const current = await loadLikes(memberCode)
    const isNew = !current?.success
    // A member without a record also gets an unsuccessful reply, so only the two messages above
    // lead to creating one. After any other failure the stored names are unknown, and going on
    // would write a list without them.
    if (isNew && !notFoundMessages.includes(current?.data?.error)) {
      return { success: false, message: current?.message || '获取用户喜欢信息失败' }
    }
    const names = isNew ? [] : likesOf(current.data)
    // Ends as a rejection, so a duplicate writes nothing and its message lands in `error`.
    if (names.includes(categoryName)) return { success: false, message: '该分类已存在于用户喜欢列表中' }
    // The newest name comes first and the oldest drop out: with ten names a1 to a10, adding b
    // saves b, a1 to a9.
    const likeTypes = [categoryName, ...names].slice(0, maxLikes).join(',')
    const body = { memberCode, likeTypes, orderCode: `${memberCode}footprint` }
    const saved = await (isNew ? mainApi.createUserLikes(body) : mainApi.userLikesUpdate(body))
    if (!saved?.success) return saved
    const before = isNew ? {} : current.data
    // Later spreads win: the reply overrides the loaded record, and the list just sent overrides
    // both. A reply without `data` adds nothing.
    return { ...saved, data: { ...before, ...saved.data, likeTypes, updatedAt: new Date().toISOString() } }
  },
  '更新用户喜欢信息失败',
)

const actions = [fetchUserLikes, updateUserLikes, createUserLikes, addCategoryToUserLikes] as const
/**
 * The cast satisfies the rest parameter's type, as the actions take different arguments; at run
 * time all four matchers are passed.
 */
const isPending = isAnyOf(...(actions.map((action) => action.pending) as [typeof fetchUserLikes.pending]))
const isFulfilled = isAnyOf(
  ...(actions.map((action) => action.fulfilled) as [typeof fetchUserLikes.fulfilled]),
)
const isRejected = isAnyOf(...(actions.map((action) => action.rejected) as [typeof fetchUserLikes.rejected]))

/**
 * Without likes the state is emptied, so the previous member's interests don't remain.
 */
const ofNewMember = (likes?: UserLikes): UserLikeState =>
  likes ? { ...initUserLikeState, userLikeInfo: likes, lastUpdated: Date.now() } : initUserLikeState

const slice = createSlice({
  name: 'userLike',
  initialState: initUserLikeState,
  reducers: {
    setUserLikes(state, { payload }: PayloadAction<UserLikes>) {
      state.userLikeInfo = payload
      state.lastUpdated = Date.now()
    },
    clearUserLikes: () => initUserLikeState,
    addLikeType(state, { payload }: PayloadAction<string>) {
      const names = likesOf(state.userLikeInfo)
      // Without a record there is nothing to extend. Unlike `addCategoryToUserLikes`, this reducer
      // appends the name at the end.
      if (!state.userLikeInfo || names.includes(payload)) return
      state.userLikeInfo.likeTypes = [...names, payload].join(',')
      state.lastUpdated = Date.now()
    },
    removeLikeType(state, { payload }: PayloadAction<string>) {
      if (!state.userLikeInfo) return
      state.userLikeInfo.likeTypes = likesOf(state.userLikeInfo)
        .filter((name) => name !== payload)
        .join(',')
      state.lastUpdated = Date.now()
    },
  },
  // Redux Toolkit requires every `addCase` before the first `addMatcher`, and throws otherwise.
  extraReducers: (builder) =>
    builder
      .addCase(login.fulfilled, (_, { payload }) => ofNewMember(payload.likes))
      .addCase(getInfo.fulfilled, (state, { payload }) =>
        'likes' in payload ? ofNewMember(payload.likes) : state,
      )
      .addMatcher(isPending, (state) => {
        state.loading = true
        state.error = null
      })
      .addMatcher(isFulfilled, (state, { payload }) => {
        state.loading = false
        state.userLikeInfo = payload
        state.lastUpdated = Date.now()
        state.error = null
      })
      .addMatcher(isRejected, (state, { payload }) => {
        state.loading = false
        // The payload is undefined if the action was rejected without `rejectWithValue`. The
        // record loaded earlier stays.
        state.error = payload ?? '网络错误'
      }),
})

export const { setUserLikes, clearUserLikes, addLikeType, removeLikeType } = slice.actions
export const userLikeReducer = slice.reducer
