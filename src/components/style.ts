import type { TextStyle, ViewStyle } from 'react-native'

import { tpx } from '@/base/scale'
import { base } from '@/config/theme'

/**
 * The accent colour is only for the main action of a view and for selected things. Text colours have a contrast of at
 * least 4.5:1 on `surface`, `page` and `field`, except the tenant's `accent` (4.2:1) and `price` (3.3:1).
 */
export const colors = {
  accent: base.themeDarkActiveColor,
  accentSoft: '#EDF1FC',
  onAccent: '#FFFFFF',
  text: '#282828',
  textSoft: '#595959',
  textFaint: '#6E6E6E',
  placeholder: '#6E6E6E',
  price: base.mallColor,
  danger: '#CF3239',
  dangerSoft: '#FFF0F0',
  success: '#137A38',
  successSoft: base.themeStatusBarColor2,
  warning: '#9A5700',
  warningSoft: base.themeLightBgColor,
  page: base.themeBgColor,
  surface: '#FFFFFF',
  field: base.themeInputBg,
  line: base.themeLightBorderColor3,
  dim: 'rgba(0, 0, 0, 0.5)',
}

export const space = { xs: tpx(4), s: tpx(8), m: tpx(12), l: tpx(16), xl: tpx(24), xxl: tpx(32) }

export const radius = { s: tpx(4), m: tpx(8), l: tpx(12), sheet: tpx(16), pill: 999 }

const text = (size: number, line: number, fontWeight: TextStyle['fontWeight'] = '400') => ({
  fontSize: tpx(size),
  lineHeight: tpx(line),
  fontWeight,
})

export const type = {
  /** Text style of secondary information: dates, units, hints. */
  caption: text(12, 18),
  body: text(14, 20),
  /** Text style of names and values that members look for. */
  strong: text(14, 20, '600'),
  subtitle: text(16, 22, '600'),
  title: text(18, 26, '600'),
  /** Text style of totals and balances. */
  figure: text(24, 32, '700'),
  button: text(16, 22, '600'),
}

export const shadow = {
  card: { boxShadow: '0 1px 6px rgba(0, 0, 0, 0.05)' },
  raised: { boxShadow: '0 4px 16px rgba(0, 0, 0, 0.10)' },
  /** Shadow of bars and sheets at the lower edge. */
  up: { boxShadow: '0 -2px 12px rgba(0, 0, 0, 0.06)' },
} satisfies Record<string, ViewStyle>

/** Minimum height of buttons and rows that can be pressed. Grows with the text on wide windows. */
export const touchTarget = Math.max(44, tpx(44))
