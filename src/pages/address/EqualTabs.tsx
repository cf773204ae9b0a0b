/*
 * Fixes the look of a `BarTab` and leaves the options, the current value and the change handler to
 * the caller.
 */
import { StyleSheet } from 'react-native'

import { tpx } from '@/base/scale'
import { colors } from '@/components/style'
import { BarTab, type BarTabProps } from '@/components/tabs/BarTab'

/** Tabs that share the width of the screen. */
export const EqualTabs = (props: Pick<BarTabProps<string>, 'options' | 'current' | 'onCurrentChange'>) => (
  <BarTab
    type="line"
    scrollable={false}
    activeColor={colors.accent}
    defaultColor={colors.textSoft}
    barItemStyle={() => styles.tab}
    containerStyle={styles.strip}
    {...props}
  />
)

/**
 * `flex: 1` gives each tab an equal share, which requires the strip not to scroll.
 */
const styles = StyleSheet.create({
  strip: { paddingBottom: tpx(4), backgroundColor: colors.surface },
  tab: { flex: 1, height: tpx(36) },
})
