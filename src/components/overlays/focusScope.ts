import { AccessibilityInfo, Keyboard, type View } from 'react-native'

/**
 * Hides a covered view from screen readers. `collapsable` is always `false`: if the native view were added and removed,
 * its content would leave the window for a moment, and fields would lose the keyboard.
 */
export const inertProps = (covered: boolean): object => ({ 'aria-hidden': covered, collapsable: false })

/**
 * Moves the screen reader into a view that opens; the system restores its position afterwards. Returns the cleanup,
 * which closes the keyboard: Android would move it to the form below.
 */
export function moveFocusInto(view: View): () => void {
  Keyboard.dismiss()
  AccessibilityInfo.sendAccessibilityEvent(view, 'focus')
  return Keyboard.dismiss
}
