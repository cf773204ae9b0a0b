import { ActivityIndicator, type ActivityIndicatorProps } from 'react-native'

import { $t } from '@/i18n/language'

import { colors } from './style'

interface SpinnerProps extends ActivityIndicatorProps {
  /** A text beside it says already what is on its way. */
  silent?: boolean
}

/** Phones hand this mark on as it is: `aria-label` and `aria-hidden` mean nothing there. */
const hidden = {
  'aria-hidden': true,
  accessibilityElementsHidden: true,
  importantForAccessibility: 'no-hide-descendants',
} as const

/** Turns while something is on its way, and says so to those who cannot see it. */
export const Spinner = ({ silent, ...props }: SpinnerProps) => (
  <ActivityIndicator
    color={colors.accent}
    {...(silent ? hidden : { accessibilityLabel: $t('messages.loading') })}
    {...props}
  />
)
