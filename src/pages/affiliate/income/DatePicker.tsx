/*
 * Lets the member scroll through columns of years, months and days and tap a row in each. The date
 * is held as three numbers in the order year, month, day, and the same index identifies a column
 * and its number. A tap goes from the column to `choose`, which stores the changed numbers and
 * reports them to the owner as text. The columns keep no selection of their own; they scroll to
 * the one passed in.
 */
import dayjs from 'dayjs'
import { useEffect, useRef, useState } from 'react'
import { ScrollView, StyleSheet, View, type ScrollViewInstance } from 'react-native'

import { Press } from '@/components/Press'
import { colors, touchTarget, type } from '@/components/style'
import { Txt } from '@/components/Txt'

export interface DatePickerProps {
  haveMonth?: boolean
  haveDay?: boolean
  visible?: boolean
  /** "YYYY-MM-DD". Missing or invalid parts default to those of today. */
  initialDate?: string
  /** Called with the new date as "YYYY-MM-DD". */
  onDateChange?: (date: string) => void
}

const firstYear = 1990
const rowHeight = touchTarget
/**
 * Both ends are included: `range(1, 12)` has length 12 - 1 + 1 = 12 and runs from 1 to 12.
 */
const range = (from: number, to: number) => Array.from({ length: to - from + 1 }, (_, index) => from + index)

/**
 * Splits a date into year, month and day. Accepts dates that don't exist (31 February), since some screens ignore the
 * day.
 */
function partsOf(date = ''): number[] {
  // Each part falls back on its own: "2024-02" gives 2024, 2 and today's day, and an empty text
  // gives today. Months are counted from 0 in dayjs, hence the 1 added.
  const today = dayjs()
  const texts = date.split('-')
  return [today.year(), today.month() + 1, today.date()].map((part, index) =>
    /^\d+$/.test(texts[index] ?? '') ? Number(texts[index]) : part,
  )
}

/**
 * Pads the parts so that the text keeps its fixed width, which callers rely on when they slice it:
 * 2024, 2, 5 becomes "2024-02-05".
 */
const dateOf = ([year, month, day]: number[]) =>
  [String(year).padStart(4, '0'), String(month).padStart(2, '0'), String(day).padStart(2, '0')].join('-')

/** Columns in which the member selects year, month and day. */
export function DatePicker({
  haveMonth = true,
  haveDay = false,
  visible = true,
  initialDate,
  onDateChange,
}: DatePickerProps) {
  // `initialDate` is read on the first render only. A later change of the prop doesn't move the
  // selection; the picker has to be mounted again for that.
  const [parts, setParts] = useState(() => partsOf(initialDate))
  // This has to come after the hook, since React needs the same hooks on each render. The
  // selection survives while the picker is hidden.
  if (!visible) return null

  const choose = (column: number, value: number) => {
    // Tapping the selected row again reports nothing, so owners hear of actual changes only.
    if (parts[column] === value) return
    const next = parts.map((part, index) => (index === column ? value : part))
    setParts(next)
    onDateChange?.(dateOf(next))
  }
  // The order has to match that of `parts`. Hidden columns stay in the list and render as null,
  // because filtering them out would shift the index passed to `choose`. Their parts still end up
  // in the reported date.
  const columns = [
    { values: range(firstYear, dayjs().year()), unit: '年', shown: true },
    { values: range(1, 12), unit: '月', shown: haveMonth },
    { values: range(1, 31), unit: '日', shown: haveDay },
  ]
  return (
    <View style={styles.columns}>
      {columns.map(({ values, unit, shown }, column) =>
        shown ? (
          <Column
            key={unit}
            values={values}
            unit={unit}
            selected={parts[column]}
            onChoose={(value) => choose(column, value)}
          />
        ) : null,
      )}
    </View>
  )
}

interface ColumnProps {
  values: number[]
  unit: string
  selected: number
  onChoose: (value: number) => void
}

/**
 * One scrolling list of radio rows. All rows are `rowHeight` tall, so the position of a row
 * follows from its index without measuring it.
 */
function Column({ values, unit, selected, onChoose }: ColumnProps) {
  const scroller = useRef<ScrollViewInstance>(null)
  const [height, setHeight] = useState(0)
  // This is -1 if the value isn't listed, such as a year before `firstYear`. The list then stays
  // at the top with no row marked.
  const index = values.indexOf(selected)
  useEffect(() => {
    // Puts the selected row in the middle. With rows of 40 in a height of 200, `middle` is 80, so
    // row 5 scrolls to 200 - 80 = 120 and has 80 above and below it. The first rows would give
    // negative offsets, which become 0. Nothing scrolls until the layout has reported a height.
    const middle = (height - rowHeight) / 2
    if (height) scroller.current?.scrollTo({ y: Math.max(0, index * rowHeight - middle), animated: false })
  }, [index, height])

  return (
    <ScrollView
      ref={scroller}
      role="radiogroup"
      style={styles.column}
      snapToInterval={rowHeight}
      showsVerticalScrollIndicator={false}
      onLayout={({ nativeEvent }) => setHeight(nativeEvent.layout.height)}
    >
      {values.map((value) => (
        <Press
          key={value}
          role="radio"
          aria-checked={value === selected}
          onPress={() => onChoose(value)}
          style={[styles.row, value === selected && styles.chosenRow]}
        >
          <Txt style={value === selected ? styles.selected : type.body}>{`${value}${unit}`}</Txt>
        </Press>
      ))}
    </ScrollView>
  )
}

const styles = StyleSheet.create({
  columns: { flex: 1, flexDirection: 'row' },
  column: { flex: 1 },
  row: { height: rowHeight, alignItems: 'center', justifyContent: 'center' },
  chosenRow: { backgroundColor: colors.accentSoft },
  selected: { ...type.strong, color: colors.accent },
})
