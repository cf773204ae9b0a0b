/*
 * Combines theme colours, scaled lengths and font settings into button styles, and exports them
 * together with the values they are built from. The fragments `button` and `buttonText` are spread
 * first in a style, so properties listed after them win. Lengths go through `tpx` once, when the
 * module loads, and stay fixed afterwards.
 */
import { StyleSheet } from 'react-native'

import { tpx } from '@/base/scale'
import { base } from '@/config/theme'

/**
 * Some entries follow the theme and others are literals: a new theme changes `primary`, but not
 * `primaryLight` or `primaryDark`.
 */
const colors = {
  primary: base.themeDarkActiveColor1,
  primaryLight: '#FF6B7A',
  primaryDark: '#D93D4B',
  text: { primary: '#282828', secondary: base.fontColor1, light: base.fontColor2 },
  border: { light: base.themeLightBorderColor3, primary: base.themeLightBorderColor1 },
  background: { primary: base.themeBgColor, input: base.themeInputBg },
  ui: base.baseColor,
}

const spacing = { xs: tpx(4), sm: tpx(8), md: tpx(16), lg: tpx(24), xl: tpx(32) }

/**
 * `as const` keeps weights such as '600' as literal types. As plain strings, they wouldn't be
 * accepted as `fontWeight`.
 */
const typography = {
  sizes: { small: tpx(12), medium: tpx(14), large: tpx(16), xlarge: tpx(18), xxlarge: tpx(20) },
  weights: { regular: '400', medium: '500', semibold: '600', bold: '700' },
} as const

/**
 * Spread into the button styles below. It sets no colour, border or radius, so each style has to
 * add its own.
 */
const button = {
  alignItems: 'center',
  justifyContent: 'center',
  paddingVertical: tpx(12),
  paddingHorizontal: tpx(20),
} as const
const buttonText = { fontSize: typography.sizes.large, fontWeight: typography.weights.semibold }
/**
 * Returns only a shadow, to be combined with a button style. iOS draws it from the `shadow`
 * properties, Android from `elevation`. Placed after `uiButton` in a style list, it replaces the
 * shadow which that style already has.
 */
const glow = (shadowColor: string) => ({
  shadowColor,
  shadowOffset: { width: 0, height: tpx(3) },
  shadowOpacity: 0.3,
  shadowRadius: tpx(7),
  elevation: 5,
})

/** Button styles, each with a style for its text. */
export const commonStyles = StyleSheet.create({
  primaryButton: { ...button, backgroundColor: colors.primary, borderRadius: tpx(8) },
  primaryButtonText: { ...buttonText, color: '#FFFFFF' },
  primaryButtonShadow: glow(colors.primaryLight),
  primarySolidButton: {
    ...button,
    backgroundColor: 'transparent',
    borderWidth: 1,
    borderColor: colors.primary,
    borderRadius: tpx(8),
  },
  primarySolidButtonText: { ...buttonText, color: colors.primary },
  uiButton: {
    ...button,
    flexDirection: 'row',
    backgroundColor: base.themeLightActiveColor1,
    borderWidth: 1,
    borderColor: 'transparent',
    borderRadius: tpx(90),
    shadowColor: base.themeLightShadowColor1,
    shadowOffset: { width: 0, height: tpx(1) },
    shadowOpacity: 1,
    shadowRadius: tpx(6),
    elevation: tpx(8),
  },
  uiButtonText: { ...buttonText, color: '#FFFFFF' },
  uiButtonShadow: glow(colors.ui),
  uiSolidButton: {
    ...button,
    backgroundColor: 'transparent',
    borderWidth: 1,
    borderColor: colors.ui,
    borderRadius: tpx(8),
  },
  uiSolidButtonText: { ...buttonText, color: colors.ui },
  defaultSolidButton: {
    ...button,
    backgroundColor: 'transparent',
    borderWidth: 1,
    borderColor: 'transparent',
    borderRadius: tpx(90),
  },
  defaultSolidButtonText: { ...buttonText, color: colors.text.primary },
  defaultTextButton: { ...button, backgroundColor: 'transparent', borderRadius: tpx(8) },
  defaultTextButtonText: { ...buttonText, color: colors.text.primary },
})

/** Older shared styles, colours and sizes. New screens use `style.ts` instead. */
export default { commonStyles, colors, spacing, typography }
