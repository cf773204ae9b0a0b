/*
 * Gives the shared tab bar the colours and spacing of the gold lists and translates the labels on
 * each render. It holds no selection of its own: the parent passes the current value and receives
 * the new one.
 */
import { StyleSheet } from 'react-native'

import { colors, space } from '@/components/style'
import { BarTab } from '@/components/tabs/BarTab'
import { $t } from '@/i18n/language'

interface StatusTabsProps {
  /** `label` is a translation key. */
  options: { value: string; label: string }[]
  /**
   * Holds the `value` of an option, such as "2", and not its label.
   */
  settledStatus: string
  onStatusChange: (value: string) => void
}

/** The tabs above the lists of gold changes and transfers. */
export const StatusTabs = ({ options, settledStatus, onStatusChange }: StatusTabsProps) => (
  <BarTab
    type="outline"
    options={options.map(({ value, label }) => ({ value, label: $t(label) }))}
    current={settledStatus}
    onCurrentChange={onStatusChange}
    activeColor={colors.accent}
    defaultTextColor={colors.textSoft}
    outlineDefaultColor={colors.surface}
    containerStyle={styles.tabs}
  />
)

const styles = StyleSheet.create({
  tabs: { paddingHorizontal: space.m, paddingVertical: space.xs, backgroundColor: colors.page },
})
