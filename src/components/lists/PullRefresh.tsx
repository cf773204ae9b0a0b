import { RefreshControl, type RefreshControlProps } from 'react-native'

import { colors } from '../style'

/** Pull to refresh: the `refreshControl` of a scroll view. */
export const PullRefresh = (
  props: Pick<RefreshControlProps, 'refreshing' | 'onRefresh' | 'progressViewOffset'>,
) => <RefreshControl colors={[colors.accent]} tintColor={colors.accent} {...props} />
