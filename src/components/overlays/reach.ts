import { AccessibilityInfo, Keyboard, type View } from 'react-native'

/** Keeps screen readers out of a view that is covered. */
export const outOfReach = (covered: boolean): object => ({ 'aria-hidden': covered })

/** Leads the screen reader into a view that opens; the system finds its own way back. */
export function enter(view: View): () => void {
  Keyboard.dismiss()
  AccessibilityInfo.sendAccessibilityEvent(view, 'focus')
  return () => {}
}
