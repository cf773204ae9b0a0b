import { configureStore, type Middleware } from '@reduxjs/toolkit'

import { $emit, $on } from '@/base/events'
import { endSession, setSessionMember } from '@/base/session'
import { localStorage } from '@/base/storage'
import { PLK_THIRD_PARTY_KEY } from '@/config/site'
import type { AppState } from '@/config/stateTypes'
import { setStateReader } from '@/services/state'

import {
  appReducer,
  CURRENCY_LIST_CACHE_KEY,
  fetchCurrencyList,
  SELECTED_CURRENCY_KEY,
  setSelectedCurrencyCode,
  setShopInfor,
} from './app'
import { clearUser, getThirdPartyData, login, signedIn, userReducer } from './user'
import { clearUserLikes, userLikeReducer } from './userLike'

const jwtKey = 'JWT-Authorization'

const keepOrRemove = (key: string, text: string | null | undefined) =>
  text ? localStorage.setItem(key, text) : localStorage.removeItem(key)

/** Reducers are pure; what a change means for storage and for the rest of the app happens around them. */
const storageAndEvents: Middleware<object, AppState> = (api) => (next) => (action) => {
  if (login.fulfilled.match(action)) {
    const before = api.getState().user
    const member = signedIn(before, action.payload)
    keepOrRemove(jwtKey, getThirdPartyData(member, PLK_THIRD_PARTY_KEY)?.jwtToken)
    if (!before.initSuccess) $emit('userInitSuccess', member)
  }
  if (clearUser.match(action)) endSession()

  const formerId = api.getState().user.id
  const result = next(action)
  const { id, memberCode } = api.getState().user
  if (id && id !== formerId) {
    setSessionMember(id)
    // With both, a start goes on without his record.
    if (memberCode) localStorage.setItem('ucode', memberCode)
  }

  if (clearUser.match(action)) {
    $emit('user-logouted')
    $emit('refresh-qz-token')
  }
  if (setShopInfor.match(action)) {
    const code = api.getState().app.selectedCurrencyCode
    if (code && !action.payload.storedCurrency) localStorage.setItem(SELECTED_CURRENCY_KEY, code)
  }
  if (setSelectedCurrencyCode.match(action)) keepOrRemove(SELECTED_CURRENCY_KEY, action.payload)
  if (fetchCurrencyList.fulfilled.match(action)) {
    localStorage.setItem(CURRENCY_LIST_CACHE_KEY, JSON.stringify(action.payload))
  }
  return result
}

export const store = configureStore({
  // The browser's extension would see every action, the sign-in with its password among them.
  devTools: __DEV__,
  reducer: { user: userReducer, app: appReducer, userLike: userLikeReducer },
  middleware: (defaults) =>
    defaults({ serializableCheck: false, immutableCheck: false }).concat(storageAndEvents),
})

export type AppDispatch = typeof store.dispatch

/** The state, for code that is no screen. */
export const getStore = (): AppState => store.getState()
setStateReader(getStore)

// An expired session ends like a sign-out; after a normal one there is no member left to clear.
$on('user-logout', () => {
  const { id, token } = getStore().user
  if (id || token) store.dispatch(clearUser())
})
$on('user-logouted', () => {
  store.dispatch(clearUserLikes())
})
