import { Keyboard, Platform, TextInput } from 'react-native'

/**
 * Closes the keyboard and returns whether it was open. Native: a typed number is only applied when its field loses the
 * focus, and a press elsewhere doesn't take it. Call this first if the number matters.
 */
export function dismissKeyboard(): boolean {
  if (Platform.OS === 'web' || !TextInput.State.currentlyFocusedInput()) return false
  Keyboard.dismiss()
  return true
}
