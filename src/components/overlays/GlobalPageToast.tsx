/*
 * Collects toasts from events and stacks them above the lower edge of the screen. Each message is
 * translated first, then checked against what is already visible, added to the list and announced
 * to screen readers. A toast disappears when its own `onClose` fires or when an event names its
 * text. The layer ignores touches, so the screen beneath stays usable.
 */
import { useEffect, useState } from 'react'
import { AccessibilityInfo, StyleSheet, View } from 'react-native'

import { $on } from '@/base/events'
import { tpx } from '@/base/scale'
import { getTransfersTextByKey } from '@/services/translation'
import { PAGE_TOAST_EVENT, isErrorVisible, type PageToastOptions, type ToastType } from '@/utils/pageToast'

import { PageToast } from './PageToast'

interface ToastEntry {
  /**
   * Serves as the React key and lets `onClose` remove exactly this toast, even if another has the
   * same text.
   */
  id: string
  text: string
  type: ToastType
  duration: number
  visible: boolean
}

const newId = () => `${Date.now()}${Math.random().toString(36).slice(2, 11)}`

/** Toasts on the screen, the latest at the bottom. */
export function GlobalPageToast() {
  const [toasts, setToasts] = useState<ToastEntry[]>([])

  useEffect(() => {
    const name = `${PAGE_TOAST_EVENT}_SHOW`
    const show = (toast?: PageToastOptions) => {
      if (!toast) return
      const { type = 'info', duration, isReadError } = toast
      // Error messages of the back end need a translation.
      const text = getTransfersTextByKey(toast.text)
      // The check receives the translated text, so the translation has to come first.
      if (isReadError && isErrorVisible(text)) return
      // A duration of 0 counts as missing and becomes 2000, too.
      const entry = { id: newId(), text, type, duration: duration || 2000, visible: true }
      // Compares with the latest toast only: A, A shows one toast, but A, B, A shows three. The
      // updater sees toasts added since the last render, which `toasts` in this effect would not.
      setToasts((current) => (current.at(-1)?.text === text ? current : [...current, entry]))
      // Also runs for a repeated text that adds no toast.
      AccessibilityInfo.announceForAccessibility(text)
    }
    // Removes all toasts with this text. It is compared with the translated text, as that is what
    // the entries hold.
    const removeToast = (shownText?: string) =>
      setToasts((current) => current.filter(({ text }) => text !== shownText))
    const stopShowing = $on(name, show)
    const stopRemoving = $on('PAGE_TOAST_SAID', removeToast)
    return () => {
      stopShowing()
      stopRemoving()
    }
  }, [])

  return (
    <View style={styles.layer} aria-live="polite">
      {toasts.map(({ id, ...toast }) => (
        <PageToast
          key={id}
          {...toast}
          onClose={() => setToasts((current) => current.filter((other) => other.id !== id))}
        />
      ))}
    </View>
  )
}

const styles = StyleSheet.create({
  layer: {
    position: 'absolute',
    top: 0,
    right: 0,
    bottom: tpx(150),
    left: 0,
    alignItems: 'center',
    justifyContent: 'flex-end',
    pointerEvents: 'none',
  },
})
