import { Alert, AppState, Platform, type AlertButton, type AlertOptions } from 'react-native'

import { $emit, type Events } from '@/base/events'
import { $t } from '@/i18n/language'

import { showPageActionSheet, type PageActionSheetOptions } from './pageActionSheet'
import { showInfoToast, showPageToast } from './pageToast'
import { showSystemSheet } from './systemSheet'

export type WebAlert = Events['PAGE_ALERT_SHOW']

/** A short message that goes away by itself. */
export const showToast = (text: string) => showInfoToast(text)

interface DialogOptions extends AlertOptions {
  /** The question may be answered elsewhere; the phones' own dialogs would stay. */
  mayBeTakenBack?: boolean
}

/** What a dialog answers that leaves by none of its buttons; nothing where none of them declines. */
export const decliningButton = (buttons: AlertButton[] = []) =>
  buttons.length === 1 ? buttons[0] : buttons.find(({ style }) => style === 'cancel')

let isAndroidAsking = false

/**
 * Android has one dialog at a time, which a newer one pushes aside, and none for an app in the background: whoever asked
 * would wait for good. The client's own dialog waits beneath the system's, and until the member is back.
 */
const isAndroidBusy = () =>
  isAndroidAsking || (Platform.OS === 'android' && AppState.currentState === 'background')

function askOnAndroid(title: string, message?: string, buttons?: AlertButton[], options?: AlertOptions) {
  isAndroidAsking = true
  const answer = (then?: () => void) => () => {
    isAndroidAsking = false
    then?.()
  }
  const offered: AlertButton[] = buttons?.length ? buttons : [{ text: 'OK' }]
  Alert.alert(
    title,
    message,
    offered.map((button) => ({ ...button, onPress: answer(button.onPress) })),
    { ...options, onDismiss: answer(options?.onDismiss ?? decliningButton(buttons)?.onPress) },
  )
}

/** A dialog with buttons; without any, one that confirms. */
export function showAlert(title: string, message?: string, buttons?: AlertButton[], options?: DialogOptions) {
  // The request may have told of its refusal already.
  $emit('PAGE_TOAST_SAID', message || title)
  if (Platform.OS === 'web' || options?.mayBeTakenBack || isAndroidBusy()) webAlert(title, message, buttons)
  else if (Platform.OS === 'android') askOnAndroid(title, message, buttons, options)
  else Alert.alert(title, message, buttons, options)
}

/** Takes back a question that has been answered elsewhere, known by its buttons. */
export const dismissAlert = (buttons: AlertButton[]) => $emit('PAGE_ALERT_HIDE', buttons)

/** A list of choices that slides up from the bottom. */
export function showActionSheet(options: PageActionSheetOptions) {
  if (Platform.OS === 'ios') showSystemSheet(options)
  else if (Platform.OS === 'android' && options.isAndroidAlert) showChoiceOfTwo(options)
  else showPageActionSheet(options)
}

function showChoiceOfTwo({ itemList: [first, second], success, cancel }: PageActionSheetOptions) {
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

/** Tells the choice only when the sheet has gone. */
export function webShowActionSheet({ itemList, success, cancel }: PageActionSheetOptions) {
  showPageActionSheet({
    itemList,
    cancelText: '取消',
    success: (choice) => setTimeout(() => success?.(choice), 300),
    cancel: () => setTimeout(() => cancel?.(), 300),
  })
}
