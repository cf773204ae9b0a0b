/*
 * Types shared by the web and native versions of `WebImage`, so that both accept the same props.
 * The props mix those of React Native's `Image` with attributes of `<img>`.
 */
import type { Ref } from 'react'
import type { StyleProp } from 'react-native'

/**
 * A number is an asset id, as `require` returns on native platforms.
 */
type Source = string | number | { uri?: string } | null | undefined

/** Load event in the format of React Native's `Image`. */
export interface WebImageEvent {
  type: 'load' | 'error'
  /**
   * A load event carries `source`, an error event `error`. The union isn't tied to `type`, so
   * check with `'error' in nativeEvent` before reading.
   */
  nativeEvent: { source: { width: number; height: number; uri: string } } | { error: Error }
  currentTarget: object
  target: object
  timeStamp: number
  [field: string]: unknown
}

export interface WebImageProps {
  ref?: Ref<unknown>
  src?: string
  /**
   * Of an array, the web version uses only the first entry.
   */
  source?: Source | Source[]
  style?: StyleProp<object>
  resizeMode?: 'cover' | 'contain' | 'stretch' | 'center' | 'repeat' | 'none'
  onLoad?: (event: WebImageEvent) => void
  onError?: (event: WebImageEvent) => void
  onLoadStart?: () => void
  /**
   * Called after `onLoad` as well as after `onError`.
   */
  onLoadEnd?: () => void
  alt?: string
  srcSet?: string
  crossOrigin?: 'anonymous' | 'use-credentials'
  referrerPolicy?: 'no-referrer' | 'origin' | 'same-origin' | 'unsafe-url'
  width?: number | string
  height?: number | string
  testID?: string
  nativeID?: string
  /** Further attributes of the element. */
  [attribute: string]: unknown
}
