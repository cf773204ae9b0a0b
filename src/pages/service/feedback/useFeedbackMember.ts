import { getShopId } from '@/config/site'
import { $t } from '@/i18n/language'
import { getInfo } from '@/store/user'
import { useAppDispatch, useAppSelector } from '@/store/hooks'
import { showAlert } from '@/utils/messages'
import { openSignIn } from '@/utils/signInPrompt'

/** Removes empty fields, since the feedback service would use them as filters. */
export const withoutEmptyFields = <Fields extends object>(fields: Fields) =>
  Object.fromEntries(Object.entries(fields).filter(([, value]) => value)) as Partial<Fields>

/** Sign-in state and ids of the member, as the feedback service needs them. */
export function useFeedbackMember() {
  const user = useAppSelector((state) => state.user)
  const dispatch = useAppDispatch()
  const isSignedIn = Boolean(user.token || user.id || user.memberCode)

  return {
    isSignedIn,
    memberCode: user.memberCode,
    /** Returns the ids of the member and the shop. Loads the member if the store doesn't have them yet. */
    async loadOwner() {
      const member = user.memberCode ? user : (await dispatch(getInfo()).unwrap()).response.data
      return withoutEmptyFields({ memberCode: member.memberCode, shopId: getShopId() || member.shopId })
    },
    /** Returns whether the member has signed in. Visitors are sent to the sign-in. */
    requireSignIn() {
      if (!isSignedIn) {
        showAlert($t('common.prompt.warningTip'), $t('text.pleaseLoginFirst'))
        openSignIn()
      }
      return isSignedIn
    },
  }
}
