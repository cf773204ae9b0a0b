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

/** The member who is signed in already; nobody when his session has ended. */
async function currentMember(): Promise<MemberRecord | undefined> {
  if (!hasToken()) return
  try {
    const { data } = await mainApi.getUserInfo({}, { quiet: true })
    // His record may be refused while his session goes on: storage knows whose it is.
    return data?.id ? data : { id: sessionMemberId(), memberCode: localStorage.getItem('ucode') ?? '' }
  } catch (error) {
    if (!isUnauthorized(error)) throw error
  }
}

const ask = (question: string) =>
  new Promise<boolean>((resolve) =>
    showAlert(question, undefined, [
      { text: $t('actions.cancel'), style: 'cancel', onPress: () => resolve(false) },
      { text: $t('actions.sure'), onPress: () => resolve(true) },
    ]),
  )

/** Anybody can send a link with his own account: nobody is moved into another one without being asked. */
async function mayTakeOver({ data }: ApiResponse<SignedInMember>, account: string) {
  const current = await currentMember()
  if (!current || String(current.id) === String(data?.id)) return true
  const name = current.nickname || current.realName || current.memberCode
  return ask($t('messages.continueAsOther', { current: name, other: account }))
}

/** Some browsers keep nothing: whoever signs in there is known for as long as the page is open. */
function isTokenKept() {
  try {
    return window.localStorage.getItem(tokenKey) !== null
  } catch {
    return false
  }
}

/** Kept until it is answered: a start that failed is tried again. */
let link: ReturnType<typeof parseSignInLink>

/** Signs the member of a link in, then sends the browser on to the page that the link names. */
export async function initWeb() {
  link ??= parseSignInLink(window.location.href)
  if (!link) return
  const { credentials, returnPath } = link
  // First of all the credentials leave the history, so that Back does not sign in again.
  window.history.replaceState(null, '', window.location.pathname)
  const reply = await mainApi.loginNoCheck(credentials, {
    confirmSession: (answer) => mayTakeOver(answer, credentials.username),
  })
  link = undefined
  if (reply?.success || reply?.data?.success) {
    // As the same entry of the history: what lies before it stays known.
    window.history.replaceState(null, '', joinUrl(h5Prefix, returnPath))
    if (isTokenKept()) window.location.reload()
  }
}

/** Whether the address of this start signs somebody in: what is asked before that is asked for nobody. */
export const isSignInLink = () => Boolean(link ?? parseSignInLink(window.location.href))
