import type { LayoutChangeEvent, LayoutRectangle } from 'react-native'

/**
 * For `onLayout`: the size of a view while it is seen. To a browser, what stands on a covered screen has none, and what
 * is laid out anew for that loses its place.
 */
export const whenVisible =
  (take: (layout: LayoutRectangle) => void) =>
  ({ nativeEvent: { layout } }: LayoutChangeEvent) => {
    if (layout.width) take(layout)
  }
