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

const storeOrRemove = (key: string, text: string | null | undefined) =>
  text ? localStorage.setItem(key, text) : localStorage.removeItem(key)

/** Updates storage and emits events before and after the reducers, which must be pure. */
const storageAndEvents: Middleware<object, AppState> = (api) => (next) => (action) => {
  if (login.fulfilled.match(action)) {
    const before = api.getState().user
    const member = signedIn(before, action.payload)
    storeOrRemove(jwtKey, getThirdPartyData(member, PLK_THIRD_PARTY_KEY)?.jwtToken)
    if (!before.initSuccess) $emit('userInitSuccess', member)
  }
  if (clearUser.match(action)) endSession()

  const formerId = api.getState().user.id
  const result = next(action)
  const { id, memberCode } = api.getState().user
  if (id && id !== formerId) {
    setSessionMember(id)
    // The id and the member code let the app start even if the member's record fails to load.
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
  if (setSelectedCurrencyCode.match(action)) storeOrRemove(SELECTED_CURRENCY_KEY, action.payload)
  if (fetchCurrencyList.fulfilled.match(action)) {
    localStorage.setItem(CURRENCY_LIST_CACHE_KEY, JSON.stringify(action.payload))
  }
  return result
}

export const store = configureStore({
  // Disabled in production, because the browser extension would show every action, including passwords.
  devTools: __DEV__,
  reducer: { user: userReducer, app: appReducer, userLike: userLikeReducer },
  middleware: (defaults) =>
    defaults({ serializableCheck: false, immutableCheck: false }).concat(storageAndEvents),
})

export type AppDispatch = typeof store.dispatch

/** Returns the state to code outside components. */
export const getStore = (): AppState => store.getState()
setStateReader(getStore)

// An expired session clears the store like a sign-out. After a sign-out the store is empty already.
$on('user-logout', () => {
  const { id, token } = getStore().user
  if (id || token) store.dispatch(clearUser())
})
$on('user-logouted', () => {
  store.dispatch(clearUserLikes())
})
