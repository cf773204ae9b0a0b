import type { KeyboardEvent } from 'react'
import type { PressableProps } from 'react-native'

/**
 * Returns the props with which Enter or space presses an element that isn't a button. React Native Web lacks this:
 * links without a URL ignore Enter, and on checkboxes, radio buttons, tabs and switches space scrolls the screen.
 */
export const pressByKey = (role: string, onPress: PressableProps['onPress']): object => {
  if (role === 'button') return {}
  const key = role === 'link' ? 'Enter' : ' '
  return {
    onKeyDown(event: KeyboardEvent) {
      if (event.key !== key || event.target !== event.currentTarget) return
      event.preventDefault()
      // Holding a key down counts as one press.
      if (!event.repeat) onPress?.(event as never)
    },
  }
}
