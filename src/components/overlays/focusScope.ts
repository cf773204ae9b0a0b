import { AccessibilityInfo, Keyboard, type ViewInstance } from 'react-native'

/**
 * Hides a covered view from screen readers. `collapsable` is always `false`: adding and removing the native view would
 * close the keyboard of a field inside it.
 */
export const inertProps = (covered: boolean): object => ({ 'aria-hidden': covered, collapsable: false })

/** Web only. */
export const findFocusedControl = () => null

/**
 * Moves the focus of the screen reader into a view that opens; the system restores the focus afterwards. Returns the
 * cleanup, which closes the keyboard, since Android would keep it open for the form below.
 */
export function moveFocusInto(view: ViewInstance, _opener: null): () => void {
  Keyboard.dismiss()
  AccessibilityInfo.sendAccessibilityEvent(view, 'focus')
  return Keyboard.dismiss
}
