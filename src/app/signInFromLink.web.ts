import { hasToken, sessionMemberId } from '@/base/session'
import { localStorage } from '@/base/storage'
import { tokenKey } from '@/base/storageKeys'
import { h5Prefix, joinUrl } from '@/config/site'
import { $t } from '@/i18n/language'
import { isUnauthorized, type ApiResponse } from '@/services/response'
import { mainApi } from '@/services/mainApi'
import type { MemberRecord, SignedInMember } from '@/services/mainApi/types'
import { showAlert } from '@/utils/messages'

import { parseSignInLink } from './signInLink'

/** Resolves to the signed-in member, or to `undefined` if nobody is signed in or the session has expired. */
async function currentMember(): Promise<MemberRecord | undefined> {
  if (!hasToken()) return
  try {
    const { data } = await mainApi.getUserInfo({}, { quiet: true })
    // The session may be valid even if the member's record fails to load, so the stored ids are used.
    return data?.id ? data : { id: sessionMemberId(), memberCode: localStorage.getItem('ucode') ?? '' }
  } catch (error) {
    if (!isUnauthorized(error)) throw error
  }
}

const confirm = (question: string) =>
  new Promise<boolean>((resolve) =>
    showAlert(question, undefined, [
      { text: $t('actions.cancel'), style: 'cancel', onPress: () => resolve(false) },
      { text: $t('actions.sure'), onPress: () => resolve(true) },
    ]),
  )

/** Asks the member before a sign-in link signs in somebody else: anybody can send a link to their own account. */
async function confirmAccountChange({ data }: ApiResponse<SignedInMember>, account: string) {
  const current = await currentMember()
  if (!current || String(current.id) === String(data?.id)) return true
  const name = current.nickname || current.realName || current.memberCode
  return confirm($t('messages.continueAsOther', { current: name, other: account }))
}

/** Whether the new session survives a reload. Some browsers block storage. */
function isTokenStored() {
  try {
    return window.localStorage.getItem(tokenKey) !== null
  } catch {
    return false
  }
}

/** The current sign-in link. Kept until the back end has responded, so that a failed start can be retried. */
let link: ReturnType<typeof parseSignInLink>

/** Signs in the member of a sign-in link, then opens the screen that the link names. */
export async function initWeb() {
  link ??= parseSignInLink(window.location.href)
  if (!link) return
  const { credentials, returnPath } = link
  // The credentials are removed from the history first, so that the back button doesn't sign in again.
  window.history.replaceState(null, '', window.location.pathname)
  const reply = await mainApi.loginNoCheck(credentials, {
    confirmSession: (response) => confirmAccountChange(response, credentials.username),
  })
  link = undefined
  if (reply?.success || reply?.data?.success) {
    // Replaces the current history entry, so that earlier entries stay reachable.
    window.history.replaceState(null, '', joinUrl(h5Prefix, returnPath))
    if (isTokenStored()) window.location.reload()
  }
}

/**
 * Whether the URL is a sign-in link. The app must not start before that sign-in, since it would load a visitor's data.
 */
export const isSignInLink = () => Boolean(link ?? parseSignInLink(window.location.href))
