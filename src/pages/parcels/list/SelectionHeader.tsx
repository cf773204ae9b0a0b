/*
 * Draws the top bar of a parcel selection: title, warehouse picker, filter button and a search
 * field that folds out below. The filter, warehouse and keyword come from the parent and change
 * only through its callbacks. The one piece of local state is whether the search field is
 * unfolded. Folding hides the field but doesn't unmount it or touch the keyword, so a search stays
 * in force while its field is out of sight.
 */
import { useState } from 'react'
import { StyleSheet, View } from 'react-native'
import { useSafeAreaInsets } from 'react-native-safe-area-context'

import { tpx, transStatusBarHeight } from '@/base/scale'
import { Picture } from '@/components/Picture'
import { Press } from '@/components/Press'
import { colors, radius, space, type } from '@/components/style'
import { Txt } from '@/components/Txt'
import { useScreenTitle } from '@/components/useScreenTitle'
import { loadImage } from '@/config/images'
import { $t } from '@/i18n/language'
import { getback } from '@/utils/navigation'

import { ParcelSearch } from '../ParcelSearch'

interface SelectionHeaderProps {
  title: string
  hasBack?: boolean
  /**
   * Fills the filter button with the accent colour and marks it as pressed for assistive
   * technology. It says that a filter is in force, not that the filter panel is open.
   */
  isFiltered: boolean
  onFilter: () => void
  warehouse: string
  /**
   * Without this callback the warehouse name is still shown, arrow included, but can't be pressed.
   */
  onWarehouse?: () => void
  /**
   * Only colours the search button here. The search field isn't given this value, so changing it
   * from outside doesn't change the text in the field.
   */
  keyword: string
  onSearch: (keyword: string) => void
}

export function SelectionHeader({
  title,
  hasBack,
  isFiltered,
  onFilter,
  warehouse,
  onWarehouse,
  keyword,
  onSearch,
}: SelectionHeaderProps) {
  // The header pads itself by the top inset, so its background also fills the area behind the
  // status bar. A parent that added the same inset would double the space.
  const { top } = useSafeAreaInsets()
  // The ref has to stay on the heading below, which shows the same title that is passed to the
  // hook.
  const titleRef = useScreenTitle(title)
  // Switches styles instead of rendering the field conditionally: `display: 'none'` keeps
  // ParcelSearch mounted, and with it any state it holds. Unmounting it would lose what was typed.
  const [searching, setSearching] = useState(false)
  // An active keyword tints the icon and the arrow even when the field is folded, which is then
  // the only hint in this header that the list is being searched.
  const searchColor = keyword ? colors.accent : colors.text
  return (
    <View style={[styles.header, { paddingTop: transStatusBarHeight(top) }]}>
      <View style={styles.row}>
        {hasBack ? (
          <Press label={$t('actions.back')} onPress={getback} style={styles.back}>
            <Picture source={loadImage('back')} fit="contain" tint={colors.text} style={styles.backIcon} />
          </Press>
        ) : null}
        <View style={styles.middle}>
          <Txt ref={titleRef} role="heading" numberOfLines={1} style={styles.title}>
            {title}
          </Txt>
          <Press small disabled={!onWarehouse} onPress={onWarehouse} style={styles.warehouse}>
            <Picture
              source={loadImage('warehouse')}
              fit="contain"
              tint={colors.textSoft}
              style={styles.small}
            />
            <Txt numberOfLines={1} style={styles.warehouseText}>
              {warehouse}
            </Txt>
            <Picture
              source={loadImage('arrowDown')}
              fit="contain"
              tint={colors.textSoft}
              style={styles.arrow}
            />
          </Press>
        </View>
        <Press
          label={$t('text.freeStorageDays')}
          aria-pressed={isFiltered}
          onPress={onFilter}
          style={[styles.button, isFiltered && styles.buttonActive]}
        >
          <Picture
            source={loadImage('filter')}
            fit="contain"
            tint={isFiltered ? colors.onAccent : colors.text}
            style={styles.icon}
          />
        </Press>
        <Press
          label={$t('actions.search')}
          aria-expanded={searching}
          onPress={() => setSearching(!searching)}
          style={styles.button}
        >
          <Picture source={loadImage('search')} fit="contain" tint={searchColor} style={styles.icon} />
          <Picture
            source={loadImage(searching ? 'arrowUp' : 'arrowDown')}
            fit="contain"
            tint={searchColor}
            style={styles.arrow}
          />
        </Press>
      </View>
      <View style={searching ? styles.search : styles.hidden}>
        <ParcelSearch placeholder={$t('text.searchPlaceholder')} onSearch={onSearch} />
      </View>
    </View>
  )
}

const styles = StyleSheet.create({
  header: { backgroundColor: colors.surface },
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.s,
    height: tpx(48),
    paddingHorizontal: space.m,
  },
  back: { width: tpx(32), height: tpx(44), justifyContent: 'center' },
  backIcon: { width: tpx(24), height: tpx(24) },
  middle: { flex: 1 },
  title: { ...type.subtitle, lineHeight: tpx(24) },
  button: {
    height: tpx(36),
    minWidth: tpx(40),
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: tpx(3),
    paddingHorizontal: space.s,
    borderRadius: radius.pill,
    backgroundColor: colors.field,
  },
  buttonActive: { backgroundColor: colors.accent },
  warehouse: {
    flexDirection: 'row',
    alignItems: 'center',
    alignSelf: 'flex-start',
    gap: tpx(3),
    maxWidth: '100%',
  },
  warehouseText: { ...type.caption, flexShrink: 1, color: colors.textSoft },
  small: { width: tpx(12), height: tpx(12) },
  icon: { width: tpx(16), height: tpx(16) },
  arrow: { width: tpx(10), height: tpx(10) },
  search: { paddingHorizontal: space.m, paddingBottom: space.s },
  hidden: { display: 'none' },
})
