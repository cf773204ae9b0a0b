/*
 * Provides the controls above a list of goods. The bar keeps no state: it displays the `filters`
 * it gets and reports presses to its parent, which loads the goods again. The display mode is the
 * exception, because `ModeButton` changes it through `useDisplayMode`, without the parent. That
 * also lets other screens use the button by itself.
 */
import { StyleSheet, View } from 'react-native'

import { tpx } from '@/base/scale'
import { Picture } from '@/components/Picture'
import { Press } from '@/components/Press'
import { colors, space, type } from '@/components/style'
import { Txt } from '@/components/Txt'
import { loadImage } from '@/config/images'
import { $t } from '@/i18n/language'

import { useDisplayMode } from './displayMode'
import { sortOptions, type SearchFilters } from './goodsSearch'

interface ResultBarProps {
  filters: SearchFilters
  /**
   * Gets the `value` of the pressed option, which is compared with `filters.sort` to mark the
   * selected one.
   */
  onSort: (sort: string) => void
  onFilter: () => void
}

/** Sort order, display mode and filter of the search results. */
export const ResultBar = ({ filters, onSort, onFilter }: ResultBarProps) => (
  <View style={styles.bar}>
    <View role="tablist" style={styles.sorts}>
      {sortOptions().map(({ label, value }) => (
        <Press
          key={value}
          role="tab"
          aria-selected={filters.sort === value}
          onPress={() => onSort(value)}
          style={styles.sort}
        >
          <Txt numberOfLines={1} style={[styles.text, filters.sort === value && styles.selected]}>
            {label}
          </Txt>
        </Press>
      ))}
    </View>
    <ModeButton />
    <Press small aria-pressed={filters.isFiltered} onPress={onFilter}>
      <Txt style={[styles.text, filters.isFiltered && styles.selected]}>{$t('goods.filter')}</Txt>
    </Press>
  </View>
)

/** Switches between cards and rows. The icon shows the other mode. */
export function ModeButton() {
  // `GoodsResultList` reads the mode from the same hook, so a press here changes its layout
  // without a new request from this button.
  const [mode, toggle] = useDisplayMode()
  // Label and icon must change together: in "grid" mode they are `goods.listView` and `listShow`,
  // otherwise `goods.bigImage` and `bigImageShow`.
  return (
    <Press small label={$t(mode === 'grid' ? 'goods.listView' : 'goods.bigImage')} onPress={toggle}>
      <Picture
        source={loadImage(mode === 'grid' ? 'listShow' : 'bigImageShow')}
        fit="contain"
        style={styles.icon}
      />
    </Press>
  )
}

/**
 * The sort options share the width left by the two buttons. They may shrink, and their one-line
 * labels are then cut off, so longer translations don't push the buttons out.
 */
const styles = StyleSheet.create({
  bar: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.m,
    paddingHorizontal: space.m,
  },
  sorts: { flex: 1, flexDirection: 'row', justifyContent: 'space-between' },
  sort: { flexShrink: 1, minHeight: tpx(40), justifyContent: 'center', paddingRight: space.xs },
  text: { ...type.body, fontSize: tpx(13), color: colors.textSoft },
  selected: { color: colors.accent, fontWeight: '600' },
  icon: { width: tpx(20), height: tpx(20) },
})
