import { StyleSheet, type TextStyle, type ViewStyle } from 'react-native'

import { tpx } from '@/base/scale'

import { toNativeStyle } from './nativeStyle'
import type { ElementConfig } from './pageDesign'

const isNumber = (value: unknown): value is number => typeof value === 'number' && Number.isFinite(value)

const registeredStyles = new Map<string, ViewStyle | TextStyle>()

/**
 * Makes a style of a page design safe for native views; every such style must pass through here. Equal styles are
 * registered once, since browsers render registered styles twice as fast as inline ones.
 */
export function safeStyle<Style extends ViewStyle | TextStyle>(style: Style): Style {
  const content = JSON.stringify(style)
  if (!registeredStyles.has(content))
    registeredStyles.set(content, StyleSheet.create({ style: toNativeStyle(style) }).style)
  return registeredStyles.get(content) as Style
}

/** Scales a length of the design to points. The fallback replaces 0 and values that aren't numbers. */
export const scaled = (length: unknown, fallback = 0): number => tpx(Number(length) || fallback)

export const cornerStyle = (radius: ElementConfig['radius']): ViewStyle =>
  radius
    ? {
        borderTopLeftRadius: scaled(radius.leftTop),
        borderTopRightRadius: scaled(radius.rightTop),
        borderBottomLeftRadius: scaled(radius.leftBottom),
        borderBottomRightRadius: scaled(radius.rightBottom),
      }
    : {}

/** Style of an element's box. `setStyle`, the element's own CSS, takes precedence. */
export function getElementItemStyle(config: ElementConfig, setStyle: object): ViewStyle {
  const { padding, margin, width, height } = config
  return {
    ...(config.shadow && { borderWidth: 1, borderColor: '#f3f3f3' }),
    ...(config.backgroundColor && { backgroundColor: config.backgroundColor }),
    ...(padding && {
      paddingTop: scaled(padding.top),
      paddingBottom: scaled(padding.bottom),
      paddingLeft: scaled(padding.left),
      paddingRight: scaled(padding.right),
    }),
    ...(margin && {
      marginTop: scaled(margin.top),
      marginBottom: scaled(margin.bottom),
      marginLeft: scaled(margin.left),
      marginRight: scaled(margin.right),
    }),
    ...cornerStyle(config.radius),
    ...(isNumber(width) && { width: tpx(width) }),
    ...(isNumber(height) && { height: tpx(height) }),
    ...setStyle,
  }
}

/** Fixed elements are absolute, too: they are rendered in the layer above the page (`PinnedLayer`). */
const placementOf = (position = 'absolute') =>
  (position === 'fixed' ? 'absolute' : position) as ViewStyle['position']

const sides = ['left', 'top', 'right', 'bottom'] as const
type Offsets = Partial<Record<(typeof sides)[number], number>>

/** Position on a page. Offsets are in points and may be 0; `safe` has the insets of the safe area. */
export function getPagePositionStyle(
  { position, positionVal, isFixedSafe }: ElementConfig,
  safe: { top: number; bottom: number },
): ViewStyle {
  const offsets: Offsets = {}
  for (const side of sides) {
    const offset = positionVal?.[side]
    if (!isNumber(offset)) continue
    offsets[side] = offset + (isFixedSafe && (side === 'top' || side === 'bottom') ? safe[side] : 0)
  }
  return { position: placementOf(position), ...offsets }
}

/** Position in a custom layout. Offsets are scaled, and 0 means no offset. */
export function getPositionStyle({ position, positionVal }: ElementConfig, idx: number): ViewStyle {
  const offsets: Offsets = {}
  for (const side of sides) {
    const offset = scaled(positionVal?.[side])
    if (offset) offsets[side] = offset
  }
  return {
    position: placementOf(position),
    ...(position === 'fixed' && { zIndex: 1000 }),
    ...(position === 'absolute' && { zIndex: idx + 2 }),
    ...offsets,
  }
}
