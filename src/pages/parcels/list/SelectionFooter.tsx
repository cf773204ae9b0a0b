/*
 * Draws the bar below a list of selectable parcels: a "select all" checkbox, the running totals
 * and the submit button. It reads the current picks from the shared selection through a hook and
 * derives the count, the weight and the look of the button from them. It changes nothing itself;
 * both presses go to callbacks of the parent.
 */
import { StyleSheet, View } from 'react-native'

import { tpx } from '@/base/scale'
import { StickyFooter } from '@/components/StickyFooter'
import { LiveRegion } from '@/components/LiveRegion'
import { stickyFooter } from '@/components/overlays/scrollsAsWhole'
import { PrimaryButton } from '@/components/PrimaryButton'
import { Press } from '@/components/Press'
import { colors, space, touchTarget } from '@/components/style'
import { CheckCircle } from '@/components/CheckCircle'
import { Txt } from '@/components/Txt'
import { useViewport } from '@/components/useViewport'
import { $t } from '@/i18n/language'

import { totalWeight } from '../model'
import { usePicked, type ParcelSelection } from './selection'

interface SelectionFooterProps {
  selection: ParcelSelection
  /**
   * Receives no target state. The same callback runs whether the box is checked or not, so the
   * owner has to decide between selecting and clearing.
   */
  onSelectAll: () => void
  /**
   * Also runs when nothing is selected, since the button is only dimmed then and not disabled. The
   * handler has to cope with an empty selection.
   */
  onSubmit: () => void
  /** Whether the bar is at the bottom of the screen, so that it has to leave space for the safe area. */
  isLowest?: boolean
}

/** Bar with the number and weight of the selected parcels, and a button to consolidate them. */
export function SelectionFooter({ selection, onSelectAll, onSubmit, isLowest }: SelectionFooterProps) {
  // The picks are an object with parcels as its values; `all` alone decides how the checkbox looks
  // and is announced.
  const { parcels, all } = usePicked(selection)
  const { isLow } = useViewport()
  // Count, weight and button opacity all derive from this array, so they can't disagree. With no
  // picks the count is 0 and the weight shows "--", without a call to totalWeight.
  const picked = Object.values(parcels)
  // The sums are in a live region, so that screen readers can announce new totals while the focus
  // stays on the parcel being selected.
  return (
    <StickyFooter isLowest={Boolean(isLowest)} style={[styles.bar, isLow && stickyFooter]}>
      <Press role="checkbox" aria-checked={all} onPress={onSelectAll} style={styles.all}>
        <CheckCircle isSelected={all} size={22} />
        <Txt style={styles.allText}>{$t('text.selectAll')}</Txt>
      </Press>
      <LiveRegion style={styles.sums}>
        <View style={styles.sumLine}>
          <Txt style={styles.sum}>
            <Txt style={styles.figure}>{picked.length}</Txt>
            {` ${$t('text.unit')}`}
          </Txt>
          <Txt style={styles.sum}>
            {`${$t('text.totalWeight')} `}
            <Txt style={styles.figure}>{picked.length ? totalWeight(picked) : '--'}</Txt>
            {` ${$t('text.weightUnit')}`}
          </Txt>
        </View>
        <Txt style={styles.tip}>{$t('text.submitCollectionTip')}</Txt>
      </LiveRegion>
      <PrimaryButton
        text={$t('actions.applyCollection')}
        onPress={onSubmit}
        style={[styles.submit, !picked.length && styles.submitIdle]}
      />
    </StickyFooter>
  )
}

const styles = StyleSheet.create({
  bar: { gap: space.s, paddingHorizontal: space.m },
  all: { flexDirection: 'row', alignItems: 'center', gap: space.xs, minHeight: touchTarget },
  allText: { fontSize: tpx(13) },
  sums: { flex: 1, alignItems: 'flex-end' },
  sumLine: { flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'flex-end', columnGap: space.s },
  sum: { fontSize: tpx(12), lineHeight: tpx(18), color: colors.textSoft },
  figure: { fontSize: tpx(14), fontWeight: '700', color: colors.accent },
  tip: { fontSize: tpx(11), color: colors.textFaint },
  submit: { minWidth: tpx(88), paddingHorizontal: space.l },
  submitIdle: { opacity: 0.5 },
})
