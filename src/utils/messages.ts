import { Alert, AppState, Platform, type AlertButton, type AlertOptions } from 'react-native'

import { $emit, type Events } from '@/base/events'
import { $t } from '@/i18n/language'

import { showPageActionSheet, type PageActionSheetOptions } from './pageActionSheet'
import { showInfoToast, showPageToast } from './pageToast'
import { showSystemSheet } from './systemSheet'

export type WebAlert = Events['PAGE_ALERT_SHOW']

export const showToast = (text: string) => showInfoToast(text)

interface DialogOptions extends AlertOptions {
  /**
   * Whether `dismissAlert` may close the dialog. The app then renders the dialog itself, because it can't close native
   * dialogs.
   */
  isDismissible?: boolean
}

/** Returns the button whose action runs if a dialog is dismissed: the only button, or the cancel button. */
export const findDismissButton = (buttons: AlertButton[] = []) =>
  buttons.length === 1 ? buttons[0] : buttons.find(({ style }) => style === 'cancel')

let isAndroidDialogOpen = false

/**
 * Whether Android can't show a native dialog: another one is open, which would be replaced, or the app is in the
 * background. The app then renders the dialog itself, since the caller would wait forever.
 */
const isAndroidBusy = () =>
  isAndroidDialogOpen || (Platform.OS === 'android' && AppState.currentState === 'background')

function showAndroidDialog(title: string, message?: string, buttons?: AlertButton[], options?: AlertOptions) {
  isAndroidDialogOpen = true
  const closeWith = (callback: AlertButton['onPress']) => () => {
    isAndroidDialogOpen = false
    callback?.()
  }
  const visibleButtons: AlertButton[] = buttons?.length ? buttons : [{ text: 'OK' }]
  Alert.alert(
    title,
    message,
    visibleButtons.map((button) => ({ ...button, onPress: closeWith(button.onPress) })),
    { ...options, onDismiss: closeWith(options?.onDismiss ?? findDismissButton(buttons)?.onPress) },
  )
}

/** Shows a dialog. Without `buttons`, the dialog has an "OK" button. */
export function showAlert(title: string, message?: string, buttons?: AlertButton[], options?: DialogOptions) {
  // Removes a toast with the same text, which the request layer may have shown.
  $emit('PAGE_TOAST_SAID', message || title)
  if (Platform.OS === 'web' || options?.isDismissible || isAndroidBusy()) webAlert(title, message, buttons)
  else if (Platform.OS === 'android') showAndroidDialog(title, message, buttons, options)
  else Alert.alert(title, message, buttons, options)
}

/** Closes a dialog that was opened with `isDismissible`. Pass the same array of buttons. */
export const dismissAlert = (buttons: AlertButton[]) => $emit('PAGE_ALERT_HIDE', buttons)

export function showActionSheet(options: PageActionSheetOptions) {
  if (Platform.OS === 'ios') showSystemSheet(options)
  else if (Platform.OS === 'android' && options.isAndroidAlert) showTwoOptionAlert(options)
  else showPageActionSheet(options)
}

function showTwoOptionAlert({ itemList: [first, second], success, cancel }: PageActionSheetOptions) {
  showAlert(first, second, [
    { text: first, onPress: () => success?.({ tapIndex: 0 }) },
    { text: second, onPress: () => success?.({ tapIndex: 1 }) },
    { text: $t('actions.cancel'), style: 'cancel', onPress: () => cancel?.() },
  ])
}

export function webAlert(title: string, message?: string, buttons?: AlertButton[]) {
  $emit('PAGE_ALERT_SHOW', { title, message, buttons })
}

export const webToast = ({ text }: { text: string }) => showPageToast(text, 'info', 2500)

/** Shows an action sheet, and calls `success` or `cancel` after its closing animation. */
export function webShowActionSheet({ itemList, success, cancel }: PageActionSheetOptions) {
  showPageActionSheet({
    itemList,
    cancelText: '取消',
    success: (choice) => setTimeout(() => success?.(choice), 300),
    cancel: () => setTimeout(() => cancel?.(), 300),
  })
}
