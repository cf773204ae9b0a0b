import { $emit } from '@/base/events'
import { SessionChangedError } from '@/base/session'
import { localStorage } from '@/base/storage'
import { getStore, store } from '@/store/store'
import { getInfo, getInfoToMallUserInfo, abortSignIn, loadLikes } from '@/store/user'
import { setUserLikes } from '@/store/userLike'

import { navigationService } from './navigationService'
import { returnFromSignIn } from './signInPrompt'

// What follows a sign-in, whichever road it came by; each road runs the steps that it needs.

/**
 * Reads the member with his interests, and his record in the mall where the shop has one. Rejects when he cannot be
 * read, and then nobody is signed in: the failure that the member is told must be true.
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

/** Asks again for interests that did not come with the member. Never rejects. */
export async function loadInterests() {
  const { user, userLike } = getStore()
  const likes = userLike.userLikeInfo ? undefined : await loadLikes(user.memberCode)
  if (likes) store.dispatch(setUserLikes(likes))
}

const always = () => true

/**
 * The toast of the sign-in is read first. Going back must not lead to the sign-in screen again. Who has left that
 * screen meanwhile stays where he is.
 */
export const openMainTabsSoon = (isScreenActive = always) =>
  setTimeout(() => {
    if (isScreenActive() && !returnFromSignIn()) navigationService.replace('MainTabs')
  }, 500)

/** All of it: the member, his interests, and everybody who waits for a sign-in. */
export async function completeSignIn(isScreenActive = always) {
  await loadSignedInMember()
  await loadInterests()
  $emit('user-login')
  openMainTabsSoon(isScreenActive)
}
