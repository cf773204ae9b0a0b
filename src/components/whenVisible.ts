import type { LayoutChangeEvent, LayoutRectangle } from 'react-native'

/**
 * For `onLayout`: ignores the size 0 that browsers report for a covered screen. Rendering the screen at this size would
 * lose the scroll position.
 */
export const whenVisible =
  (onSize: (layout: LayoutRectangle) => void) =>
  ({ nativeEvent: { layout } }: LayoutChangeEvent) => {
    if (layout.width) onSize(layout)
  }
