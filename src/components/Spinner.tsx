import { ActivityIndicator, type ActivityIndicatorProps } from 'react-native'

import { $t } from '@/i18n/language'

import { colors } from './style'

interface SpinnerProps extends ActivityIndicatorProps {
  /** Hidden from screen readers: for spinners beside a text that says what is loading. */
  silent?: boolean
}

/** Native: `ActivityIndicator` ignores `aria-label` and `aria-hidden`. */
const hidden = {
  'aria-hidden': true,
  accessibilityElementsHidden: true,
  importantForAccessibility: 'no-hide-descendants',
} as const

export const Spinner = ({ silent, ...props }: SpinnerProps) => (
  <ActivityIndicator
    color={colors.accent}
    {...(silent ? hidden : { accessibilityLabel: $t('messages.loading') })}
    {...props}
  />
)
