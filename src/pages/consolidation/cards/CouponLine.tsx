/*
 * Shows the coupon of an order as one line: a summary, the deduction and a chevron that opens a
 * picker. The parent owns the selection and the deduction; a choice in the picker goes up through
 * onSelect and comes back as selectedId. The list stays undefined while it loads, which the
 * summary tells apart from an empty list.
 */
import { useRef, type ReactNode } from 'react'
import { StyleSheet, View } from 'react-native'

import { Chevron } from '@/components/Chevron'
import { CouponItem } from '@/components/coupons/CouponItem'
import type { PopupHandle } from '@/components/overlays/popupHandle'
import { Press } from '@/components/Press'
import { CustomerPicker } from '@/components/select/CustomerPicker'
import { colors, space, touchTarget, type } from '@/components/style'
import { CheckCircle } from '@/components/CheckCircle'
import { Txt } from '@/components/Txt'
import { useTranslations } from '@/components/useTranslations'
import { $t } from '@/i18n/language'
import type { Id, UserCoupon } from '@/services/mainApi/types'

interface CouponLineProps {
  /** `undefined` until the coupons have loaded. */
  coupons?: UserCoupon[]
  /**
   * May have no match among the coupons; the line then shows how many are available.
   */
  selectedId: Id
  /**
   * Supplied by the parent as a finished element, as this component calculates no amounts.
   */
  deduction: ReactNode
  onSelect: (id: Id) => void
}

/**
 * The order of the checks matters: undefined means still loading and gives "--", an empty list
 * gives the notice that there are none. After that comes the name of the selected coupon or,
 * without one, the count, such as 3 for three coupons.
 */
function summaryOf(coupons: UserCoupon[] | undefined, selectedName?: string) {
  if (!coupons) return '--'
  if (!coupons.length) return $t('text.noAvailableCoupons')
  return selectedName ?? $t('text.unittotalAvailable', { field: coupons.length })
}

/** Selects one of the coupons that fit the order. */
export function CouponLine({ coupons: loadedCoupons, selectedId, deduction, onSelect }: CouponLineProps) {
  // The empty list lets the picker and the translations work while loading. The summary gets
  // loadedCoupons instead, or it would report "no coupons" too early.
  const coupons = loadedCoupons ?? []
  const picker = useRef<PopupHandle>(null)
  // Compares the ids as text, so that 7 and "7" are the same coupon.
  const selected = coupons.find(({ id }) => String(id) === String(selectedId))
  // Translates all names together, for both the summary and the options in the picker.
  const translate = useTranslations(coupons.map(({ name }) => name))
  // With no coupons, or before they have loaded, the opener is still and its press handler stops
  // at the length of 0, so the picker doesn't open. The cards in the picker have their own press
  // disabled, which leaves the choice to the picker's row.
  return (
    <View style={styles.line}>
      <Txt style={styles.label}>{$t('text.coupon')}</Txt>
      <View style={styles.picker}>
        <CustomerPicker<UserCoupon, Id>
          ref={picker}
          mutiple={false}
          options={coupons}
          labelKey="name"
          valueKey="id"
          value={selectedId}
          placeholder={$t('text.coupon')}
          emptyTip={$t('text.noAvailableCoupons')}
          onChange={onSelect}
          renderSelected={() => (
            <Txt numberOfLines={1} style={styles.couponSummary}>
              {summaryOf(loadedCoupons, selected && translate(selected.name))}
            </Txt>
          )}
          renderOption={(option, isChosen) => (
            <View style={styles.coupon}>
              <CheckCircle isSelected={isChosen} />
              <View style={styles.couponCard}>
                <CouponItem data={{ ...option, name: translate(option.name) }} disabledPress />
              </View>
            </View>
          )}
        />
      </View>
      <Press
        still={!coupons.length}
        onPress={() => coupons.length && picker.current?.open()}
        style={styles.opener}
      >
        {deduction}
        <Chevron size={16} />
      </Press>
    </View>
  )
}

/**
 * The label doesn't shrink, while the picker takes the remaining width; a long coupon name is
 * therefore cut to one line instead of squeezing the label.
 */
const styles = StyleSheet.create({
  line: { flexDirection: 'row', alignItems: 'center', gap: space.s, minHeight: touchTarget },
  label: { ...type.body, color: colors.textSoft, flexShrink: 0 },
  picker: { flex: 1 },
  couponSummary: { ...type.caption, textAlign: 'right' },
  opener: { flexDirection: 'row', alignItems: 'center', gap: space.xs, minHeight: touchTarget },
  coupon: { flexDirection: 'row', alignItems: 'center', gap: space.s, padding: space.s },
  couponCard: { flex: 1 },
})
