import { Keyboard, Platform, TextInput } from 'react-native'

/**
 * Closes the keyboard and returns whether it was open. Native: number fields apply a typed number only when they lose
 * the focus, and a press on a button doesn't remove the focus. Call this function first if the number matters.
 */
export function dismissKeyboard(): boolean {
  if (Platform.OS === 'web' || !TextInput.State.currentlyFocusedInput()) return false
  Keyboard.dismiss()
  return true
}
