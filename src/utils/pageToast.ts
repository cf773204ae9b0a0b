import { $emit, type Events } from '@/base/events'

export type PageToastOptions = Events['PAGE_TOAST_SHOW']
export type ToastType = NonNullable<PageToastOptions['type']>

export const PAGE_TOAST_EVENT = 'PAGE_TOAST'

/** Error texts that are visible on the current screen, in place of data that failed to load. */
const visibleErrors: string[] = []
export const isErrorVisible = (text: string) => visibleErrors.includes(text)

/**
 * Prevents toasts with the same text as an error that is visible on the screen. Returns a function to call when the
 * error disappears.
 */
export function registerVisibleError(text: string) {
  visibleErrors.push(text)
  $emit('PAGE_TOAST_SAID', text)
  return () => void visibleErrors.splice(visibleErrors.indexOf(text), 1)
}

export function showPageToast(text: string, type: ToastType = 'info', duration = 2000) {
  $emit(`${PAGE_TOAST_EVENT}_SHOW`, { text, type, duration })
}

export const showInfoToast = (text: string, duration?: number) => showPageToast(text, 'info', duration)
export const showSuccessToast = (text: string, duration?: number) => showPageToast(text, 'success', duration)
export const showErrorToast = (text: string, duration?: number) => showPageToast(text, 'error', duration)
export const showWarningToast = (text: string, duration?: number) => showPageToast(text, 'warning', duration)
