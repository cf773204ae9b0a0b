import { getShopId } from '@/config/site'
import { $t } from '@/i18n/language'
import { getInfo } from '@/store/user'
import { useAppDispatch, useAppSelector } from '@/store/hooks'
import { showAlert } from '@/utils/messages'
import { openSignIn } from '@/utils/signInPrompt'

/** The fields that are set: the feedback service takes an empty one for a filter. */
export const setFields = <Fields extends object>(fields: Fields) =>
  Object.fromEntries(Object.entries(fields).filter(([, value]) => value)) as Partial<Fields>

/** Who writes to the shop. */
export function useFeedbackMember() {
  const user = useAppSelector((state) => state.user)
  const dispatch = useAppDispatch()
  const isSignedIn = Boolean(user.token || user.id || user.memberCode)

  return {
    isSignedIn,
    memberCode: user.memberCode,
    /** Names the member and the shop. A page that was opened just now may not know its member yet. */
    async owner() {
      const known = user.memberCode ? user : (await dispatch(getInfo()).unwrap()).response.data
      return setFields({ memberCode: known.memberCode, shopId: getShopId() || known.shopId })
    },
    /** Whether the member may go on; a visitor is led to the sign-in. */
    mayGoOn() {
      if (!isSignedIn) {
        showAlert($t('common.prompt.warningTip'), $t('text.pleaseLoginFirst'))
        openSignIn()
      }
      return isSignedIn
    },
  }
}
