import type { KeyboardEvent } from 'react'
import type { PressableProps } from 'react-native'

/**
 * The web's `Pressable` hears Enter and the space bar on buttons. On links it leaves Enter to those with an address,
 * and on boxes, radios, tabs and switches it lets the space bar scroll the page.
 */
export const pressByKey = (role: string, onPress: PressableProps['onPress']): object => {
  if (role === 'button') return {}
  const key = role === 'link' ? 'Enter' : ' '
  return {
    onKeyDown(event: KeyboardEvent) {
      if (event.key !== key || event.target !== event.currentTarget) return
      event.preventDefault()
      // Who holds the key down means one press.
      if (!event.repeat) onPress?.(event as never)
    },
  }
}
