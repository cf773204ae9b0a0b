import { Keyboard, Platform, TextInput } from 'react-native'

/**
 * Whether a press has only ended the typing in a field. On phones a number that is being typed counts once its field
 * is left, and a press elsewhere does not leave it: call this first where the number matters.
 */
export function dismissKeyboard(): boolean {
  if (Platform.OS === 'web' || !TextInput.State.currentlyFocusedInput()) return false
  Keyboard.dismiss()
  return true
}
