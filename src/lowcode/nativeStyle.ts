import { Platform } from 'react-native'

import { tpx } from '@/base/scale'

type Rule = (value: unknown) => unknown

const plainLength = /^-?\d+(\.\d+)?(px)?$/
const amount = /^([-+]?(?:\d+\.?\d*|\.\d+))(px|rpx)?$/

const numberOf: Rule = (value) => {
  if (typeof value !== 'string') return typeof value === 'number' ? value : undefined
  const [, digits, unit] = amount.exec(value) ?? []
  return unit === 'rpx' ? tpx(digits + unit, false, true) : digits && Number(digits)
}

const shareOf: Rule = (value) =>
  /^[\d.]+%/.test(String(value)) ? parseFloat(String(value)) / 100 : numberOf(value)

const textOf: Rule = (value) => (typeof value === 'string' ? value : undefined)
/** Accepts a list, or a string that React Native parses itself. */
const listOf: Rule = (value) => (Array.isArray(value) ? value : textOf(value))

const oneOf = (words: string): Rule => {
  const keywords = words.split(' ')
  return (value) => keywords.find((word) => word === value)
}

const distance = '(-?[\\d.]+(px|%)|0)'
const origin = new RegExp(
  `^((left|right|center|${distance})( +(top|bottom|center|${distance})( +${distance})?)?|top|bottom)$`,
  'i',
)
const originOf: Rule = (value) => {
  // `transformOrigin`: React Native expects the horizontal keyword first.
  const ordered = String(value).replace(/^(top|center|bottom) +(left|center|right)\b/i, '$2 $1')
  return origin.test(ordered) ? ordered : undefined
}

const each = (names: string, rule: Rule) => names.split(' ').map((name) => [name, rule] as const)

/**
 * Rules for the values of native styles. Android crashes on strings in place of numbers, numbers in place of strings,
 * and unknown keywords. Other invalid values only break the element.
 */
const rules = new Map([
  ...each('opacity', shareOf),
  ...each('zIndex elevation flex flexGrow flexShrink fontSize', numberOf),
  ...each('borderWidth borderLeftWidth borderTopWidth borderRightWidth borderBottomWidth', numberOf),
  ...each('borderStartWidth borderEndWidth outlineWidth outlineOffset shadowOpacity shadowRadius', numberOf),
  ...each('overflow borderStyle outlineStyle backfaceVisibility', textOf),
  ...each('transform boxShadow filter fontVariant', listOf),
  ...each('pointerEvents', oneOf('auto none box-none box-only')),
  ...each(
    'mixBlendMode',
    oneOf(
      'normal multiply screen overlay darken lighten color-dodge color-burn hard-light soft-light difference ' +
        'exclusion hue saturation color luminosity',
    ),
  ),
  ...each('transformOrigin', originOf),
])

function nativeValue(name: string, rawValue: unknown): unknown {
  // React Native doesn't know `!important`, and nothing overrides the styles of a design anyway.
  const value = typeof rawValue === 'string' ? rawValue.replace(/ *!important$/, '') : rawValue
  const rule = Platform.OS === 'web' ? undefined : rules.get(name)
  if (rule) return rule(value)
  return typeof value === 'string' && plainLength.test(value) ? parseFloat(value) : value
}

const isValue = (value: unknown) =>
  value !== undefined && (typeof value !== 'number' || Number.isFinite(value))

/** Converts a style of a page design for native views. Shops can write anything there: invalid values are removed. */
export const toNativeStyle = <Style extends object>(style: Style) =>
  Object.fromEntries(
    Object.entries(style)
      .map(([name, value]) => [name, nativeValue(name, value)])
      .filter(([, value]) => isValue(value)),
  ) as Style
