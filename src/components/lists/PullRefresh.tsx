/*
 * Wraps React Native's `RefreshControl`: a pull runs `onRefresh` through `useBusy`, whose flag
 * drives the spinner. Caller props are spread last, so they override these defaults.
 */
import { RefreshControl } from 'react-native'

import { colors } from '../style'
import { useBusy } from '../useBusy'
import type { PullRefreshProps } from './pullRefreshProps'

/** Pull to refresh: the `refreshControl` of a scroll view. */
export function PullRefresh({ onRefresh, ...props }: PullRefreshProps) {
  const [refreshing, run] = useBusy()
  return (
    <RefreshControl
      colors={[colors.accent]}
      tintColor={colors.accent}
      refreshing={refreshing}
      onRefresh={() => void run(onRefresh)}
      {...props}
    />
  )
}
