/*
 * Lets the user choose storage options and a range of days in a dialog, and hands the result to
 * the parent. Edits go into a draft, `form`, and reach the parent only through `apply`. The parent
 * holds a handle with which it opens the dialog or clears the filter. The option lists, the empty
 * filter and the summary text come from `parcelFilter`.
 */
import { useImperativeHandle, useState, type Ref } from 'react'
import { StyleSheet, View } from 'react-native'

import { tpx } from '@/base/scale'
import { ButtonRow } from '@/components/ButtonRow'
import { CenterPanel } from '@/components/overlays/CenterPanel'
import { Press } from '@/components/Press'
import { colors, radius, space, touchTarget, type } from '@/components/style'
import { Txt } from '@/components/Txt'
import { TxtInput } from '@/components/TxtInput'
import { $t } from '@/i18n/language'

import {
  customDays,
  filterTextOf,
  freeStorageOptions,
  inboundDaysOptions,
  noFilter,
  type FilterResult,
  type ParcelFilter,
} from './parcelFilter'

/**
 * What the parent can call through `ref`. The parent doesn't control the visibility by a prop.
 */
export interface PackageFilterHandle {
  openFilterShow: () => void
  /** Resets the filter and calls `onSureToSearch`. */
  handleClearClick: () => void
}

interface PackageFilterPanelProps {
  ref?: Ref<PackageFilterHandle>
  /**
   * Called for a reset as well as for a confirmed choice, so the receiver has to handle the empty
   * filter too.
   */
  onSureToSearch: (result: FilterResult) => void
}

/**
 * Dialog that filters parcels by their days in the warehouse. When it opens again, it still contains changes that
 * weren't applied.
 */
export function PackageFilterPanel({ ref, onSureToSearch }: PackageFilterPanelProps) {
  const [visible, setVisible] = useState(false)
  // The draft. `noFilter` is a shared constant, so edits have to build new objects, as `change`
  // does.
  const [form, setForm] = useState(noFilter)
  // Merges some fields into the draft and leaves the rest. The bounds of a custom range therefore
  // stay in the draft when the user picks another option.
  const change = (next: Partial<ParcelFilter>) => setForm({ ...form, ...next })

  // The single way out for a filter, used by both buttons and by the handle. It also stores the
  // filter as the draft, so that the dialog shows a reset the next time it opens.
  const apply = (filter: ParcelFilter) => {
    setForm(filter)
    // The parent gets its own object, but the copy is shallow: the `freeStorage` array is shared
    // with the draft. That works because `toggleStorage` builds a new array instead of changing
    // the old one.
    onSureToSearch({ formData: { ...filter }, filterText: filterTextOf(filter) })
    setVisible(false)
  }
  // There is no dependency list, so the handle is renewed with each render and `handleClearClick`
  // calls the current `onSureToSearch`. It works while the dialog is closed, too.
  useImperativeHandle(ref, () => ({
    openFilterShow: () => setVisible(true),
    handleClearClick: () => apply(noFilter),
  }))

  // Removes the value, then compares lengths to learn whether it was there. With a and b chosen,
  // pressing a leaves one value, which is shorter, so b remains. Pressing c removes nothing, so c
  // is appended.
  const toggleStorage = (value: string) => {
    const others = form.freeStorage.filter((chosen) => chosen !== value)
    change({ freeStorage: others.length < form.freeStorage.length ? others : [...others, value] })
  }

  // Storage options can be combined, while the days in the warehouse are a single choice: pressing
  // the chosen radio again leaves it chosen. The two bounds appear just for the custom option and
  // are kept as the typed text.
  return (
    <CenterPanel
      visible={visible}
      label={$t('text.freeStorageDays')}
      onRequestClose={() => setVisible(false)}
      closesOnBackdropPress
      style={styles.panel}
    >
      <Txt style={type.subtitle}>{$t('text.freeStorageDays')}</Txt>
      <View style={styles.chips}>
        {freeStorageOptions().map(({ value, label }) => (
          <Chip
            key={value}
            role="checkbox"
            label={label}
            chosen={form.freeStorage.includes(value)}
            onPress={() => toggleStorage(value)}
          />
        ))}
      </View>
      <Txt style={[type.subtitle, styles.second]}>{$t('text.arriveWarehouseDays')}</Txt>
      <View role="radiogroup" style={styles.chips}>
        {inboundDaysOptions().map(({ value, label }) => (
          <Chip
            key={value}
            role="radio"
            label={label}
            chosen={form.inboundDays === value}
            onPress={() => change({ inboundDays: value })}
          />
        ))}
      </View>
      {form.inboundDays === customDays ? (
        <View style={styles.range}>
          <TxtInput
            value={form.inboundDaysMin}
            onChangeText={(text) => change({ inboundDaysMin: text })}
            label={`${$t('text.arriveWarehouseDays')} ≥`}
            keyboardType="numeric"
            style={styles.bound}
          />
          <Txt>-</Txt>
          <TxtInput
            value={form.inboundDaysMax}
            onChangeText={(text) => change({ inboundDaysMax: text })}
            label={`${$t('text.arriveWarehouseDays')} ≤`}
            keyboardType="numeric"
            style={styles.bound}
          />
        </View>
      ) : null}
      <View style={styles.buttons}>
        <ButtonRow
          buttons={[
            { text: $t('actions.empty'), onPress: () => apply(noFilter) },
            { text: $t('actions.sure'), isPrimary: true, onPress: () => apply(form) },
          ]}
        />
      </View>
    </CenterPanel>
  )
}

/**
 * `role` tells assistive technology which kind of choice this is. It doesn't change how the chip
 * behaves; that is up to `onPress`.
 */
interface ChipProps {
  role: 'checkbox' | 'radio'
  label: string
  chosen: boolean
  onPress: () => void
}

/**
 * Has no state of its own, so `chosen` has to come from the draft.
 */
const Chip = ({ role, label, chosen, onPress }: ChipProps) => (
  <Press
    role={role}
    aria-checked={chosen}
    onPress={onPress}
    style={[styles.chip, chosen && styles.chipChosen]}
  >
    <Txt style={[styles.chipText, chosen && styles.chipTextChosen]}>{label}</Txt>
  </Press>
)

/**
 * An unchosen chip has a transparent border of the same width as the chosen one's, so choosing it
 * doesn't shift the layout. `minWidth: 0` lets the two bounds shrink to share a narrow row.
 */
const styles = StyleSheet.create({
  panel: { gap: 0 },
  second: { marginTop: space.xl },
  chips: { flexDirection: 'row', gap: space.s, marginTop: space.m },
  chip: {
    flex: 1,
    minHeight: tpx(40),
    alignItems: 'center',
    justifyContent: 'center',
    paddingHorizontal: space.xs,
    borderWidth: 1,
    borderColor: 'transparent',
    borderRadius: radius.m,
    backgroundColor: colors.field,
  },
  chipChosen: { borderColor: colors.accent, backgroundColor: colors.accentSoft },
  chipText: { fontSize: tpx(13), textAlign: 'center' },
  chipTextChosen: { fontWeight: '600', color: colors.accent },
  range: { flexDirection: 'row', alignItems: 'center', gap: space.s, marginTop: space.m },
  bound: {
    flex: 1,
    minWidth: 0,
    height: touchTarget,
    textAlign: 'center',
    borderRadius: radius.m,
    backgroundColor: colors.field,
  },
  buttons: { marginTop: space.xl },
})
