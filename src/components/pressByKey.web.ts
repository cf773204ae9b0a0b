import type { KeyboardEvent } from 'react'
import type { PressableProps } from 'react-native'

/**
 * React Native Web only handles Enter and space on buttons. Links without a URL ignore Enter, and on checkboxes, radio
 * buttons, tabs and switches space scrolls the screen.
 */
export const pressByKey = (role: string, onPress: PressableProps['onPress']): object => {
  if (role === 'button') return {}
  const key = role === 'link' ? 'Enter' : ' '
  return {
    onKeyDown(event: KeyboardEvent) {
      if (event.key !== key || event.target !== event.currentTarget) return
      event.preventDefault()
      // A key that is held down is one press.
      if (!event.repeat) onPress?.(event as never)
    },
  }
}
