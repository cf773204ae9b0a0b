/*
 * Shows a month as a calendar in a sheet and reports the chosen day as text. Two dates drive it:
 * `selected` is the highlighted day, and `month` is some day within the month on view. The arrows
 * change only `month`, a press on a day changes both, and the parent hears nothing until the
 * member confirms. Opening sets both to the same day, so the calendar starts at the month of the
 * selection.
 */
import dayjs, { type Dayjs } from 'dayjs'
import { useImperativeHandle, useRef, useState, type Ref } from 'react'
import { StyleSheet, View } from 'react-native'

import { tpx } from '@/base/scale'
import { Chevron } from '@/components/Chevron'
import { ButtonRow } from '@/components/ButtonRow'
import type { PopupHandle } from '@/components/overlays/popupHandle'
import { TitledSheet } from '@/components/overlays/TitledSheet'
import { Press } from '@/components/Press'
import { colors, radius, space, touchTarget, type } from '@/components/style'
import { Txt } from '@/components/Txt'
import { $t } from '@/i18n/language'

import { dayOf, inWords, weeksOf, wireDate } from './month'

interface DatePickerProps {
  ref?: Ref<PopupHandle>
  /** "YYYY-MM-DD". Defaults to the date selected last. */
  initialDate?: string
  /**
   * Called on confirmation only, with the day in the `wireDate` format; pressing a day or
   * cancelling doesn't call it.
   */
  onDateSelect: (date: string) => void
}

/** Calendar to select a date. */
export function DatePickerModal({ ref, initialDate, onDateSelect }: DatePickerProps) {
  const sheet = useRef<PopupHandle>(null)
  // The function runs for the first render only. A later `initialDate` takes effect when the sheet
  // is opened.
  const [selected, setSelected] = useState(() => dayOf(initialDate))
  // Any day can stand for its month. Day.js shortens the day if the target month lacks it: from 31
  // January, one step forward gives the last day of February. That doesn't matter, since
  // `selected` keeps its own day.
  const [month, setMonth] = useState(selected)
  const close = () => sheet.current?.close()
  // Has no dependency list, so the handle is renewed with each render and `open` sees the current
  // `initialDate` and `selected`. A fixed handle would reopen with the values of the first render.
  useImperativeHandle(ref, () => ({
    open: () => {
      // A given `initialDate` wins at each opening and drops a day that was pressed but not
      // confirmed. Without it, the day pressed last stays selected, even after cancelling.
      const day = initialDate ? dayOf(initialDate) : selected
      setSelected(day)
      setMonth(day)
      sheet.current?.open()
    },
    close,
  }))
  const confirm = () => {
    onDateSelect(selected.format(wireDate))
    close()
  }

  return (
    <TitledSheet ref={sheet} title={$t('common.selectDate')} height={tpx(500)}>
      <View style={styles.body}>
        <View style={styles.head}>
          <MonthButton back to={month.subtract(1, 'month')} onSelect={setMonth} />
          <Txt accessibilityLiveRegion="polite" style={type.subtitle}>
            {monthName(month)}
          </Txt>
          <MonthButton to={month.add(1, 'month')} onSelect={setMonth} />
        </View>
        <View style={styles.week}>
          {weeksOf(month)[0].map((day) => (
            <Txt key={day.day()} style={styles.weekday}>
              {inWords(day, { weekday: 'short' })}
            </Txt>
          ))}
        </View>
        {weeksOf(month).map((week) => (
          <View key={week[0].format(wireDate)} style={styles.week}>
            {week.map((day) => {
              // Compares calendar days and ignores the time, so a `selected` that carries a time
              // of day still matches its cell.
              const isSelected = day.isSame(selected, 'day')
              return (
                <Press
                  key={day.format(wireDate)}
                  label={inWords(day, { dateStyle: 'long' })}
                  aria-selected={isSelected}
                  onPress={() => {
                    setSelected(day)
                    // The first and last weeks can contain days of the neighbouring months.
                    // Pressing one turns the page as well: with March on view, pressing 1 April
                    // selects it and shows April, so the selection stays in the month on view.
                    setMonth(day)
                  }}
                  style={styles.cell}
                >
                  <View
                    style={[
                      styles.day,
                      day.isSame(dayjs(), 'day') && styles.today,
                      isSelected && styles.selected,
                    ]}
                  >
                    <Txt
                      style={[
                        type.body,
                        !day.isSame(month, 'month') && styles.otherMonth,
                        isSelected && styles.selectedText,
                      ]}
                    >
                      {day.date()}
                    </Txt>
                  </View>
                </Press>
              )
            })}
          </View>
        ))}
      </View>
      <View style={styles.foot}>
        <ButtonRow
          buttons={[
            { text: $t('actions.cancel'), onPress: close },
            { text: $t('actions.confirm'), onPress: confirm, isPrimary: true },
          ]}
        />
      </View>
    </TitledSheet>
  )
}

const monthName = (month: Dayjs) => inWords(month, { year: 'numeric', month: 'long' })

/**
 * Its label is the name of the month it leads to, so that a screen reader announces the target
 * rather than a bare arrow.
 */
const MonthButton = ({
  back,
  to,
  onSelect,
}: {
  back?: boolean
  /**
   * Computed by the caller from the month on view; the button itself does no date arithmetic.
   */
  to: Dayjs
  onSelect: (month: Dayjs) => void
}) => (
  <Press label={monthName(to)} onPress={() => onSelect(to)} style={styles.turn}>
    <Chevron size={16} color={colors.textSoft} to={back ? 'left' : 'right'} />
  </Press>
)

/**
 * Each day has a transparent border, so that marking today changes only a colour and doesn't move
 * the number. `weekday` and `cell` share `flex: 1`, which keeps the headings above their columns.
 */
const styles = StyleSheet.create({
  body: { flex: 1, paddingHorizontal: space.l },
  head: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between' },
  turn: { width: touchTarget, height: touchTarget, alignItems: 'center', justifyContent: 'center' },
  week: { flexDirection: 'row' },
  weekday: { ...type.caption, flex: 1, textAlign: 'center', color: colors.textFaint },
  cell: { flex: 1, height: tpx(46), alignItems: 'center', justifyContent: 'center' },
  day: {
    width: tpx(38),
    height: tpx(38),
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: radius.pill,
    borderWidth: 1,
    borderColor: 'transparent',
  },
  today: { borderColor: colors.accent },
  selected: { backgroundColor: colors.accent },
  selectedText: { color: colors.onAccent, fontWeight: '700' },
  otherMonth: { color: colors.placeholder },
  foot: { flexDirection: 'row', paddingTop: space.m, paddingHorizontal: space.l },
})
