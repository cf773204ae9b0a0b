import type { ViewProps } from 'react-native'

export interface ListFrameProps extends Pick<ViewProps, 'children' | 'style'> {
  /**
   * Web: number of rows that Tab and screen readers reach in their order, by default all. 0 for lists of goods: they
   * hardly ever end, so Tab would never reach the buttons below.
   */
  orderedRows?: number
}
