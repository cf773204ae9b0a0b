import { StyleSheet, type TextStyle, type ViewStyle } from 'react-native'

import { tpx } from '@/base/scale'

import { toNativeStyle } from './nativeStyle'
import type { ElementConfig } from './pageDesign'

const isNumber = (value: unknown): value is number => typeof value === 'number' && Number.isFinite(value)

const known = new Map<string, ViewStyle | TextStyle>()

/**
 * What a design says of a look reaches views through here alone. Designs repeat a few styles over hundreds of elements:
 * each is read and registered once, and browsers draw it as a class, in half the time of an inline style.
 */
export function safeStyle<Style extends ViewStyle | TextStyle>(style: Style): Style {
  const content = JSON.stringify(style)
  if (!known.has(content)) known.set(content, StyleSheet.create({ style: toNativeStyle(style) }).style)
  return known.get(content) as Style
}

/** A length of the design in points; what is no number, and 0, counts as `otherwise`. */
export const scaled = (length: unknown, otherwise = 0): number => tpx(Number(length) || otherwise)

export const cornerStyle = (radius: ElementConfig['radius']): ViewStyle =>
  radius
    ? {
        borderTopLeftRadius: scaled(radius.leftTop),
        borderTopRightRadius: scaled(radius.rightTop),
        borderBottomLeftRadius: scaled(radius.leftBottom),
        borderBottomRightRadius: scaled(radius.rightBottom),
      }
    : {}

/** The box of an element: border, colour, spacing, corners and size, with its own style text over them. */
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

/** Nothing is fixed to the window: the page draws such elements above its scrolling body. */
const placementOf = (position = 'absolute') =>
  (position === 'fixed' ? 'absolute' : position) as ViewStyle['position']

const sides = ['left', 'top', 'right', 'bottom'] as const

/** Offsets on a page are points; an offset of 0 counts. `safe` is what stays free above and below. */
export function getPagePositionStyle(
  { position, positionVal, isFixedSafe }: ElementConfig,
  safe: { top: number; bottom: number },
): ViewStyle {
  const style: ViewStyle = { position: placementOf(position) }
  for (const side of sides) {
    const offset = positionVal?.[side]
    if (!isNumber(offset)) continue
    style[side] = offset + (isFixedSafe && (side === 'top' || side === 'bottom') ? safe[side] : 0)
  }
  return style
}

/** Offsets in a custom layout are scaled like all its lengths; an offset of 0 leaves its side free. */
export function getPositionStyle({ position, positionVal }: ElementConfig, idx: number): ViewStyle {
  const style: ViewStyle = { position: placementOf(position) }
  if (position === 'fixed') style.zIndex = 1000
  if (position === 'absolute') style.zIndex = idx + 2
  for (const side of sides) {
    const offset = scaled(positionVal?.[side])
    if (offset) style[side] = offset
  }
  return style
}
