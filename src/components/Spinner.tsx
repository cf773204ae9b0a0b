import { ActivityIndicator, type ActivityIndicatorProps } from 'react-native'

import { $t } from '@/i18n/language'

import { colors } from './style'

export interface SpinnerProps extends ActivityIndicatorProps {
  /** A text beside it says already what is on its way. */
  silent?: boolean
}

/** Turns while something is on its way, and says so to those who cannot see it. */
export const Spinner = ({ silent, ...props }: SpinnerProps) => (
  <ActivityIndicator
    color={colors.accent}
    {...(silent ? { 'aria-hidden': true } : { 'aria-label': $t('messages.loading') })}
    {...props}
  />
)
