import { RefreshControl, type RefreshControlProps } from 'react-native'

import { colors } from '../style'

export type PullRefreshProps = Pick<RefreshControlProps, 'refreshing' | 'onRefresh' | 'progressViewOffset'>

/** Pull to refresh, as `refreshControl` of any scroll view. */
export const PullRefresh = (props: PullRefreshProps) => (
  <RefreshControl colors={[colors.accent]} tintColor={colors.accent} {...props} />
)
