/*
 * Checks form controls, tabs and option search mainly from the outside: components are rendered,
 * found by their label, and driven with events, and the tests compare what the callbacks receive.
 * Fields get focus, text and blur as separate events, because the order decides when a number is
 * reported. Where a test passes a plain mock as callback, the props stay as they were until the
 * test rerenders.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native'
import { useState } from 'react'
import { ScrollView, TextInput } from 'react-native'

import { initLanguage } from '@/i18n/language'

import { filterOptions, searchRules } from '../select/filterOptions'
import { Press } from '../Press'
import { space } from '../style'
import { SubOrderConfigModal } from '../suborders/SubOrderConfigModal'
import { rowsFor } from '../suborders/subOrders'
import { BarTab } from '../tabs/BarTab'
import { TxtInput } from '../TxtInput'
import { FormScroll } from './FormScroll'
import { NumberInput, parseQuantity } from './NumberInput'

beforeAll(() => initLanguage('en'))
// Applies to the whole file, so timers that components start don't run on real time.
jest.useFakeTimers()

// Columns are text, min, max and result. A fraction is cut, not rounded, and empty text gives the
// minimum. The last two rows have a maximum below the minimum: 5 is cut to the maximum 0, but 0 is
// raised to the minimum 1.
test.each([
  ['007', 1, 100, 7],
  ['1.5', 1, 100, 1],
  ['', 1, 100, 1],
  ['999999', 1, 10_000, 10_000],
  ['5', 1, 0, 0],
  ['0', 1, 0, 1],
])('parses the quantity "%s" between %i and %i as %i', (text, min, max, number) => {
  expect(parseQuantity(text, min, max)).toBe(number)
})

test('reports a typed quantity once, and the buttons stop at the limits', () => {
  const reported: number[] = []
  // Feeds each reported number back as `value`. With a fixed value of 9, the second press would
  // start from 9 again instead of from the limit.
  function Cart() {
    const [value, setValue] = useState(9)
    return (
      <NumberInput
        label="Quantity"
        value={value}
        max={10}
        step={2}
        onValueChange={(next) => {
          reported.push(next)
          setValue(next)
        }}
      />
    )
  }
  render(<Cart />)
  // 9 + 2 would be 11, so the first press reports the limit 10 and the second one nothing.
  fireEvent.press(screen.getByLabelText('Quantity +'))
  fireEvent.press(screen.getByLabelText('Quantity +'))
  const field = screen.getByLabelText('Quantity')
  fireEvent(field, 'focus')
  // A full-width digit and a unit must both be accepted and reduced to a plain 3.
  fireEvent.changeText(field, '３ pcs')
  fireEvent(field, 'blur')
  expect(field.props.value).toBe('3')
  // The loop below appends each sign to what the field shows at that moment. If the field dropped
  // the dot while typing, the 5 would be appended to "1".
  fireEvent(field, 'focus')
  // Typed key by key: 1.5 must not become 15.
  for (const sign of '1.5') fireEvent.changeText(field, field.props.value.replace('3', '') + sign)
  fireEvent(field, 'blur')
  expect(reported).toEqual([10, 3, 1])
})

test('locks a form while it is being submitted', () => {
  const change = jest.fn()
  // Builds the same tree for both states, so `rerender` updates the mounted form instead of
  // creating a new one.
  const form = (busy: boolean) => (
    <FormScroll busy={busy}>
      <TxtInput label="Phone" onChangeText={change} />
      <Press label="Country" onPress={change} />
    </FormScroll>
  )
  const { rerender } = render(form(true))
  const tryAll = () => {
    fireEvent.changeText(screen.getByLabelText('Phone'), '1')
    fireEvent.press(screen.getByLabelText('Country'))
  }
  tryAll()
  expect(change).not.toHaveBeenCalled()
  rerender(form(false))
  tryAll()
  // One call from the field and one from the button. This also proves that the first attempt was
  // stopped by `busy` and not by a handler that was never connected.
  expect(change).toHaveBeenCalledTimes(2)
})

test('keeps the focused field visible when a sheet shrinks for the keyboard', () => {
  render(<SubOrderConfigModal visible dataList={rowsFor(5)} />)
  const scrollTo = jest.spyOn(ScrollView.prototype, 'scrollTo')
  // Stands in for the focused field: left 0, top 500, width 150 and height 36.
  const field = {
    measureLayout: (_: unknown, onSuccess: (...values: number[]) => void) => onSuccess(0, 500, 150, 36),
  }
  // Only the first query gets this field; later ones reach the real function.
  jest.spyOn(TextInput.State, 'currentlyFocusedInput').mockReturnValueOnce(field as never)
  const lower = { nativeEvent: { layout: { height: 300 } } }
  // The event goes to the nearest element around the label that handles `layout`. The lower edge
  // of the field is at 536, so with a visible height of 300 the list must scroll to 236 plus the
  // margin.
  fireEvent(screen.getByLabelText('Sub Order Number 4'), 'layout', lower)
  expect(scrollTo).toHaveBeenCalledWith({ y: 500 + 36 + space.m - 300 })
})

test('keeps a quantity above the limit until another one is typed', () => {
  const report = jest.fn()
  render(<NumberInput label="Quantity" value={1500} max={1000} onValueChange={report} />)
  const field = screen.getByLabelText('Quantity')
  // Without `text` the field only gains and loses the focus.
  const type = (text?: string) => {
    fireEvent(field, 'focus')
    if (text !== undefined) fireEvent.changeText(field, text)
    fireEvent(field, 'blur')
  }
  // Neither a visit without typing nor typing the same 1500 counts as a change, although it
  // exceeds the limit. Only 1600 is cut to 1000 and reported.
  type()
  type('1500')
  expect(report).not.toHaveBeenCalled()
  type('1600')
  expect(report.mock.calls).toEqual([[1000]])
})

test('the buttons count from a typed quantity, also if the field keeps the focus', () => {
  const report = jest.fn()
  // `value` stays 3 throughout, since the mock doesn't apply the reports. The second minus must
  // therefore count from 4, the number reported before, to reach 3.
  render(<NumberInput label="Quantity" value={3} onValueChange={report} />)
  for (const [typed, ...signs] of [
    ['12', '+'],
    ['12', '-'],
    // Down to `value`, which has not changed yet.
    ['5', '-', '-'],
  ]) {
    fireEvent.changeText(screen.getByLabelText('Quantity'), typed)
    for (const sign of signs) fireEvent.press(screen.getByLabelText(`Quantity ${sign}`))
  }
  expect(report.mock.calls).toEqual([[13], [11], [4], [3]])
})

test('reports the first tab only if no tab is selected and the options change', async () => {
  const chosen = jest.fn()
  // Returns a new array with equal content on each call, so a rerender changes the identity of the
  // options but not the tabs.
  const options = () => [
    { label: 'All', value: 1 },
    { label: 'None', value: 0 },
  ]
  // 0 is falsy but a valid selection, so it must not be treated as "no tab selected".
  const { rerender } = render(<BarTab options={options()} current={0} onCurrentChange={chosen} />)
  rerender(<BarTab options={options()} current={0} onCurrentChange={chosen} />)
  expect(chosen).not.toHaveBeenCalled()
  await act(async () => rerender(<BarTab options={options()} current={undefined} onCurrentChange={chosen} />))
  expect(chosen).not.toHaveBeenCalled()
  rerender(<BarTab options={[{ label: 'New', value: 7 }]} current={undefined} onCurrentChange={chosen} />)
  expect(chosen).toHaveBeenCalledWith(7)
})

// The query "ab" matches regardless of case, at the start or inside of a label, and also inside a
// value such as "XAB1". A blank query filters nothing.
test('finds tabs by label and value', () => {
  const options = [
    { label: 'Ab', value: '1' },
    { label: 'cab', value: '2' },
    { label: 'Other', value: 'XAB1' },
    { label: 'No', value: '3' },
  ]
  expect(filterOptions(options, 'ab', searchRules.tabs).map((option) => option.label)).toEqual([
    'Ab',
    'cab',
    'Other',
  ])
  expect(filterOptions(options, ' ', searchRules.tabs)).toHaveLength(4)
})
