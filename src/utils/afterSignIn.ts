import { $emit } from '@/base/events'
import { SessionChangedError } from '@/base/session'
import { localStorage } from '@/base/storage'
import { getStore, store } from '@/store/store'
import { getInfo, getInfoToMallUserInfo, abortSignIn, loadLikes } from '@/store/user'
import { setUserLikes } from '@/store/userLike'

import { navigationService } from './navigationService'
import { returnFromSignIn } from './signInPrompt'

// Steps after a sign-in. Each sign-in method calls the steps that it needs.

/**
 * Loads the member with their interests, and their mall record if the shop has a mall. Rolls back the sign-in after an
 * error, because the member sees that it failed, and throws the error.
 */
export async function loadSignedInMember() {
  localStorage.removeItem('isNoticeBarOpen')
  const hasMall = getStore().app.shopInfor.offiaccountFollowData?.otherJson.mallApiUrl
  try {
    await (hasMall
      ? store.dispatch(getInfoToMallUserInfo(true)).unwrap()
      : store.dispatch(getInfo(true)).unwrap())
  } catch (error) {
    if (!(error instanceof SessionChangedError)) abortSignIn(store.dispatch)
    throw error
  }
}

/** Loads the member's interests if they didn't load with the member's record. Never rejects. */
export async function loadInterests() {
  const { user, userLike } = getStore()
  const likes = userLike.userLikeInfo ? undefined : await loadLikes(user.memberCode)
  if (likes) store.dispatch(setUserLikes(likes))
}

const alwaysActive = () => true

/**
 * Returns to the screen that opened the sign-in, or replaces the sign-in screen by the main tabs. Delayed, so that the
 * member can read the toast; cancelled if they leave the screen meanwhile.
 */
export const leaveSignInSoon = (isScreenActive = alwaysActive) =>
  setTimeout(() => {
    if (isScreenActive() && !returnFromSignIn()) navigationService.replace('MainTabs')
  }, 500)

/**
 * Runs all steps after a sign-in: loads the member and their interests, emits "user-login" and leaves the sign-in
 * screen.
 */
export async function completeSignIn(isScreenActive = alwaysActive) {
  await loadSignedInMember()
  await loadInterests()
  $emit('user-login')
  leaveSignInSoon(isScreenActive)
}
