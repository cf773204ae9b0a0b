/*
 * Lets a member choose storage and arrival-day conditions in a dialog and hands the result to the
 * parent. The parent opens the dialog or lifts the filter through a ref, while choices gather in
 * local form state that the parent doesn't see. Both buttons and the ref's clearing end in the
 * same step, which stores the form, reports the filter with its readable text and hides the
 * dialog. The chips hold no state of their own and are drawn from that form.
 */
import { useImperativeHandle, useState, type Ref } from 'react'
import { Animated, Pressable, StyleSheet, View } from 'react-native'

import { tpx } from '@/base/scale'
import { Overlay } from '@/components/overlays/Overlay'
import { Press } from '@/components/Press'
import { colors, radius, shadow, space, touchTarget, type } from '@/components/style'
import { Txt } from '@/components/Txt'
import { TxtInput } from '@/components/TxtInput'
import { useReveal } from '@/components/useReveal'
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
 * Calls the parent makes through the ref. Both work while the dialog is hidden, because the
 * component stays mounted and only its output is null.
 */
export interface PackageFilterHandle {
  openFilterShow: () => void
  /** Lifts the filter and says so. */
  handleClearClick: () => void
}

interface PackageFilterPanelProps {
  ref?: Ref<PackageFilterHandle>
  /**
   * Receives the values together with their display text, both when a filter is applied and when
   * it is lifted.
   */
  onSureToSearch: (result: FilterResult) => void
}

/** Filters parcels by their days in the warehouse. What was edited but not applied stands there next time. */
export function PackageFilterPanel({ ref, onSureToSearch }: PackageFilterPanelProps) {
  const [visible, setVisible] = useState(false)
  // Working copy of the filter, kept apart from visible so that hiding the dialog leaves it alone.
  // It is replaced as a whole only when a filter is applied or lifted.
  const [form, setForm] = useState(noFilter)
  // present decides whether anything is rendered and progress drives the opacity of the dimmed
  // layer. They are separate from visible so that the dialog can still be on screen while it
  // leaves.
  const { present, progress } = useReveal(visible, { duration: 200 })
  // Merges into the form of the current render, so a handler that changes several fields should
  // pass them in one call; a second call would start from the same old form. Fields not named
  // stay, which is why typed day bounds outlive a switch to another arrival option.
  const change = (next: Partial<ParcelFilter>) => setForm({ ...form, ...next })

  // Takes the filter as an argument instead of reading the form, since a state update would not be
  // visible yet in this call. Clearing can thus pass noFilter directly and reset the form in the
  // same step.
  const apply = (filter: ParcelFilter) => {
    setForm(filter)
    // The spread gives the parent its own object, but a shallow one: the freeStorage array is
    // still shared with the form. Changes here must therefore build a new array, as toggleStorage
    // does.
    onSureToSearch({ formData: { ...filter }, filterText: filterTextOf(filter) })
    setVisible(false)
  }
  // Has no dependency list, so the handle is renewed after each render and clearing reaches the
  // current onSureToSearch.
  useImperativeHandle(ref, () => ({
    openFilterShow: () => setVisible(true),
    handleClearClick: () => apply(noFilter),
  }))

  // Adds or removes one storage option by comparing lengths. With ['a', 'b'] chosen, toggling 'a'
  // leaves ['b'], and 1 < 2 means it was chosen, so ['b'] is kept. Toggling 'c' removes nothing, 2
  // < 2 is false, and the result is ['a', 'b', 'c']. New values go to the end, so the order is
  // that of tapping.
  const toggleStorage = (value: string) => {
    const others = form.freeStorage.filter((chosen) => chosen !== value)
    change({ freeStorage: others.length < form.freeStorage.length ? others : [...others, value] })
  }

  // Must stay below the hooks, which React needs to run in the same order on each render.
  if (!present) return null
  // Used for the backdrop and the overlay's own close request. It neither touches the form nor
  // calls onSureToSearch, so the applied filter stays in force.
  const close = () => setVisible(false)
  return (
    <Overlay
      layer="sheet"
      label={$t('text.freeStorageDays')}
      onRequestClose={close}
      leaving={!visible}
      hidesWithScreen
    >
      <Animated.View style={[styles.dim, { opacity: progress }]}>
        <Pressable style={StyleSheet.absoluteFill} tabIndex={-1} accessible={false} onPress={close} />
        <View style={styles.box}>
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
            <Press onPress={() => apply(noFilter)} style={[styles.button, styles.clear]}>
              <Txt style={styles.clearText}>{$t('actions.empty')}</Txt>
            </Press>
            <Press onPress={() => apply(form)} style={[styles.button, styles.sure]}>
              <Txt style={styles.sureText}>{$t('actions.sure')}</Txt>
            </Press>
          </View>
        </View>
      </Animated.View>
    </Overlay>
  )
}

interface ChipProps {
  /**
   * Storage options can be combined and use checkbox; arrival options exclude each other and use
   * radio. The role changes what assistive technology announces, not the look.
   */
  role: 'checkbox' | 'radio'
  label: string
  chosen: boolean
  onPress: () => void
}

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
 * An unchosen chip already has a transparent border of the same width, so choosing it only changes
 * colours and doesn't shift the layout.
 */
const styles = StyleSheet.create({
  dim: { flex: 1, alignItems: 'center', justifyContent: 'center', backgroundColor: colors.dim },
  box: {
    width: tpx(335),
    padding: space.l,
    borderRadius: radius.l,
    backgroundColor: colors.surface,
    ...shadow.raised,
  },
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
  buttons: { flexDirection: 'row', gap: space.m, marginTop: space.xl },
  button: {
    flex: 1,
    minHeight: touchTarget,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: radius.pill,
  },
  clear: { backgroundColor: colors.line },
  clearText: { ...type.button, color: colors.textSoft },
  sure: { backgroundColor: colors.accent },
  sureText: { ...type.button, color: colors.onAccent },
})
