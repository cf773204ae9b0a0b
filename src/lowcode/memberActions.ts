/*
 * Signs the member out and switches the language, each after a choice in a dialog. Signing out
 * dispatches `clearUser` before it emits `user-logout`, so listeners run after the store has been
 * told. A language change is announced with `language-changed` only after `switchLanguage` has
 * succeeded.
 */
import { $emit } from '@/base/events'
import { localStorage } from '@/base/storage'
import { loginUrl } from '@/config/site'
import { $t, currentLanguage, switchLanguage } from '@/i18n/language'
import { languages } from '@/i18n/languages'
import { store } from '@/store/store'
import { clearUser } from '@/store/user'
import { chunkErrorText } from '@/utils/chunkErrors'
import { showActionSheet, showAlert, showToast } from '@/utils/messages'
import { getNav, redirectTo } from '@/utils/navigation'
import { hidePageLoading, showPageLoading } from '@/utils/pageLoading'

function logoutFn(redirect: boolean) {
  store.dispatch(clearUser())
  showToast($t('messages.logoutSuccess'))
  $emit('user-logout')
  localStorage.removeItem('loginWeChat')
  localStorage.removeItem('isAllow')
  if (redirect) redirectTo(loginUrl)
  else getNav(loginUrl)
}

/** Signs out after a confirmation. Page designs pass the operation's name as the first argument. */
export function signOut(_first?: unknown, redirect?: unknown) {
  showAlert($t('prompt.systemTip'), $t('messages.sureLogoutTip'), [
    { text: $t('actions.cancel'), style: 'cancel' },
    { text: $t('actions.sure'), onPress: () => logoutFn(Boolean(redirect)) },
  ])
}

/** Time in ms until an overlay blocks the screen while the translations are loading. */
const overlayDelayMs = 400

async function changeLanguage(language: string) {
  // A load that ends within 400 ms cancels this timer, so the overlay doesn't flash.
  const overlayTimer = setTimeout(showPageLoading, overlayDelayMs, $t('text.loading'))
  try {
    await switchLanguage(language)
  } catch (error) {
    console.warn('The language failed to load:', String(error))
    return showToast(chunkErrorText())
  } finally {
    // Runs after a failure too, before the early `return` takes effect, so the overlay can't
    // appear late.
    clearTimeout(overlayTimer)
    hidePageLoading()
  }
  showToast($t('messages.languageChanged'))
  $emit('language-changed', { language })
}

export function toggleLocale() {
  showActionSheet({
    itemList: Object.values(languages).map(({ name }) => name),
    success: ({ tapIndex }) => {
      // `Object.keys` and `Object.values` share their order, so the tapped index finds the code
      // that belongs to the name.
      const language = Object.keys(languages)[tapIndex]
      if (language !== currentLanguage()) changeLanguage(language)
    },
  })
}
