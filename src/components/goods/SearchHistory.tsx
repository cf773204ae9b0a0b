/*
 * Lists the stored searches as chips, collapsed to the first few until the member expands them.
 * Entries and the clear function come from the parent; only the expanded state lives here. Picking
 * a chip just calls `onPick`, and clearing goes through a confirmation first.
 */
import { useState } from 'react'
import { StyleSheet, View } from 'react-native'

import { tpx } from '@/base/scale'
import { loadImage } from '@/config/images'
import { $t } from '@/i18n/language'
import { getTransfersTextByKey } from '@/services/translation'
import { showAlert } from '@/utils/messages'

import { Picture } from '../Picture'
import { Press } from '../Press'
import { colors, radius, space, type } from '../style'
import { Txt } from '../Txt'
import type { SearchHistoryState } from './useSearchHistory'

/**
 * With 6 entries all are shown without a toggle; with 7 the toggle appears after the sixth.
 */
const maxCollapsed = 6

/** Recent searches as buttons. A press repeats the search. */
export function SearchHistory({
  history: { entries, clear },
  onPick,
}: {
  /**
   * Pass the result of the same `useSearchHistory` call whose `add` the screen uses. A second call
   * has its own state and would not show new searches until it is mounted again.
   */
  history: SearchHistoryState
  /**
   * Receives the stored text, not the translated one on the chip.
   */
  onPick: (text: string) => void
}) {
  const [isOpen, setOpen] = useState(false)
  // Entries are removed only by the second button, since cancelling has no handler.
  const confirmClear = () =>
    showAlert($t('goods.clearHistory'), $t('goods.confirmClearHistory'), [
      { text: $t('actions.cancel'), style: 'cancel' },
      { text: $t('goods.confirm'), style: 'destructive', onPress: clear },
    ])
  // Must stay below `useState`, because hooks have to run on every render. After clearing, the
  // component shows nothing but stays mounted, so `isOpen` keeps its value.
  if (!entries.length) return null
  return (
    <View style={styles.section}>
      <View style={styles.head}>
        <Txt role="heading" style={type.subtitle}>
          {$t('goods.historicalSearch')}
        </Txt>
        <Press small label={$t('goods.clearHistory')} onPress={confirmClear}>
          <Picture source={loadImage('delete')} tint={colors.textFaint} fit="contain" style={styles.icon} />
        </Press>
      </View>
      <View style={styles.chips}>
        {(isOpen ? entries : entries.slice(0, maxCollapsed)).map(({ id, text }) => (
          <Press key={id} onPress={() => onPick(text)} style={styles.chip}>
            <Txt numberOfLines={1} style={type.body}>
              {getTransfersTextByKey(text)}
            </Txt>
          </Press>
        ))}
        {entries.length > maxCollapsed ? (
          <Press
            label={$t('goods.more')}
            aria-expanded={isOpen}
            onPress={() => setOpen(!isOpen)}
            style={styles.chip}
          >
            <View style={{ transform: [{ rotate: isOpen ? '90deg' : '-90deg' }] }}>
              <Picture source={loadImage('back')} tint={colors.textFaint} fit="contain" style={styles.icon} />
            </View>
          </Press>
        ) : null}
      </View>
    </View>
  )
}

/**
 * `maxWidth` with the single line of text keeps a long search within one row, shortened at its
 * end.
 */
const styles = StyleSheet.create({
  section: { gap: space.m },
  head: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between' },
  icon: { width: tpx(16), height: tpx(16) },
  chips: { flexDirection: 'row', flexWrap: 'wrap', gap: space.s },
  chip: {
    maxWidth: '100%',
    minHeight: tpx(32),
    justifyContent: 'center',
    paddingHorizontal: space.m,
    borderRadius: radius.pill,
    backgroundColor: colors.surface,
  },
})
