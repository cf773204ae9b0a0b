/*
 * Offers two groups of choices for filtering orders, and a button that applies them. The owner
 * holds the draft: each choice is reported at once and comes back as a prop, while the list is
 * meant to change on `onApply` only. Closing the sheet in another way doesn't call `onApply` and
 * doesn't undo the draft, so resetting it is up to the owner.
 */
import { useImperativeHandle, useRef, type Ref } from 'react'
import { StyleSheet, View } from 'react-native'

import { tpx } from '@/base/scale'
import { PrimaryButton } from '@/components/PrimaryButton'
import type { PopupHandle } from '@/components/overlays/popupHandle'
import { TitledSheet } from '@/components/overlays/TitledSheet'
import { colors, radius, space, type } from '@/components/style'
import { BarTab, type BarTabProps } from '@/components/tabs/BarTab'
import { Txt } from '@/components/Txt'
import { $t } from '@/i18n/language'

import { sources, users, type OrderFilter } from './orderQuery'

interface OrderFilterSheetProps {
  ref?: Ref<PopupHandle>
  /** The choices in the sheet, which apply to the list once `onApply` is called. */
  draft: OrderFilter
  /**
   * Receives the complete draft with one field changed, so the owner can store it as it is,
   * without merging.
   */
  onChange: (draft: OrderFilter) => void
  onApply: () => void
}

/** Filters orders by member and marketplace. */
export function OrderFilterSheet({ ref, draft, onChange, onApply }: OrderFilterSheetProps) {
  const sheet = useRef<PopupHandle>(null)
  // Gives the owner the two calls of the inner sheet. The component keeps its own ref because the
  // apply button closes the sheet, too.
  useImperativeHandle(ref, () => ({
    open: () => sheet.current?.open(),
    close: () => sheet.current?.close(),
  }))

  return (
    <TitledSheet ref={sheet} title={$t('order.filterConditions')} height="auto" showCloseButton>
      <View style={styles.content}>
        <Txt style={type.strong}>{$t('order.orderUser')}</Txt>
        <BarTab<OrderFilter['orderCategory']>
          options={users.map(({ key, value }) => ({ label: $t(key), value }))}
          current={draft.orderCategory}
          onCurrentChange={(orderCategory) => onChange({ ...draft, orderCategory })}
          containerStyle={styles.chips}
          {...chips}
        />
        <Txt style={type.strong}>{$t('waitForPredictionOrderComp.source')}</Txt>
        <BarTab<OrderFilter['orderSource']>
          options={sources.map(({ name, code }) => ({ label: $t(name), value: code }))}
          current={draft.orderSource}
          onCurrentChange={(orderSource) => onChange({ ...draft, orderSource })}
          containerStyle={styles.chips}
          {...chips}
        />
        <PrimaryButton
          text={$t('actions.sure')}
          onPress={() => {
            // Closes before applying, so the sheet is already on its way out when the owner starts
            // to update the list. `onApply` gets no argument; the owner uses the draft it already
            // holds.
            sheet.current?.close()
            onApply()
          }}
          style={styles.button}
        />
      </View>
    </TitledSheet>
  )
}

/**
 * Shared by both groups so that they look alike. It is spread after the other props, so a key
 * added here overrides the same one set on either group.
 */
const chips: Pick<BarTabProps, 'activeColor' | 'defaultColor' | 'barItemStyle'> = {
  activeColor: colors.accent,
  defaultColor: colors.textSoft,
  // Only choices that aren't selected get the grey field background here; the selected one keeps
  // whatever `BarTab` gives it.
  barItemStyle: (isCurrent) => [styles.chip, !isCurrent && styles.other],
}

/**
 * The negative margin cancels the left margin of the first chip, so that the chips start in line
 * with the headings above them.
 */
const styles = StyleSheet.create({
  chips: { marginLeft: -space.xs },
  chip: {
    height: tpx(36),
    marginHorizontal: space.xs,
    paddingHorizontal: space.l,
    borderRadius: radius.pill,
  },
  other: { backgroundColor: colors.field },
  content: { gap: space.m, paddingHorizontal: space.l },
  button: { marginTop: space.l },
})
