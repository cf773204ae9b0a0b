import { AccessibilityInfo, Keyboard, type View } from 'react-native'

/**
 * Keeps screen readers out of a view that is covered. It is a native view at all times: only such a one has a name and
 * hears gestures, and if it came and went, all within would leave the window for a moment, and lose the keyboard.
 */
export const inertProps = (covered: boolean): object => ({ 'aria-hidden': covered, collapsable: false })

/**
 * Leads the screen reader into a view that opens; the system finds its own way back. Returns what ends the typing there:
 * Android would lead the keyboard on to the form below.
 */
export function moveFocusInto(view: View): () => void {
  Keyboard.dismiss()
  AccessibilityInfo.sendAccessibilityEvent(view, 'focus')
  return Keyboard.dismiss
}
