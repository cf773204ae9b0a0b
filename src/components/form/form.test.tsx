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
jest.useFakeTimers()

test.each([
  ['007', 1, 100, 7],
  ['1.5', 1, 100, 1],
  ['', 1, 100, 1],
  ['999999', 1, 10_000, 10_000],
  ['5', 1, 0, 0],
  ['0', 1, 0, 1],
])('a typed "%s" within %i and %i is %i', (text, min, max, number) => {
  expect(parseQuantity(text, min, max)).toBe(number)
})

test('the stepper reports a typed number once, and buttons stop at the limits', () => {
  const reported: number[] = []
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
  fireEvent.press(screen.getByLabelText('Quantity +'))
  fireEvent.press(screen.getByLabelText('Quantity +'))
  const field = screen.getByLabelText('Quantity')
  fireEvent(field, 'focus')
  fireEvent.changeText(field, '３ pcs')
  fireEvent(field, 'blur')
  expect(field.props.value).toBe('3')
  fireEvent(field, 'focus')
  // As it is typed, sign by sign: one and a half is not fifteen.
  for (const sign of '1.5') fireEvent.changeText(field, field.props.value.replace('3', '') + sign)
  fireEvent(field, 'blur')
  expect(reported).toEqual([10, 3, 1])
})

test('nothing in a form can be changed while it is being sent', () => {
  const change = jest.fn()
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
  expect(change).toHaveBeenCalledTimes(2)
})

test('where the keyboard makes a sheet lower, the field that it is for stays in sight', () => {
  render(<SubOrderConfigModal visible dataList={rowsFor(5)} />)
  const scrollTo = jest.spyOn(ScrollView.prototype, 'scrollTo')
  const field = { measureLayout: (_: unknown, tell: (...place: number[]) => void) => tell(0, 500, 150, 36) }
  jest.spyOn(TextInput.State, 'currentlyFocusedInput').mockReturnValueOnce(field as never)
  const lower = { nativeEvent: { layout: { height: 300 } } }
  fireEvent(screen.getByLabelText('Sub Order Number 4'), 'layout', lower)
  expect(scrollTo).toHaveBeenCalledWith({ y: 500 + 36 + space.m - 300 })
})

test('a number above the limit stays until another one is typed', () => {
  const report = jest.fn()
  render(<NumberInput label="Quantity" value={1500} max={1000} onValueChange={report} />)
  const field = screen.getByLabelText('Quantity')
  const type = (text?: string) => {
    fireEvent(field, 'focus')
    if (text !== undefined) fireEvent.changeText(field, text)
    fireEvent(field, 'blur')
  }
  type()
  type('1500')
  expect(report).not.toHaveBeenCalled()
  type('1600')
  expect(report.mock.calls).toEqual([[1000]])
})

test('a strip reports its first tab only while nothing is chosen', async () => {
  const chosen = jest.fn()
  const options = () => [
    { label: 'All', value: 1 },
    { label: 'None', value: 0 },
  ]
  const { rerender } = render(<BarTab options={options()} current={0} onCurrentChange={chosen} />)
  rerender(<BarTab options={options()} current={0} onCurrentChange={chosen} />)
  expect(chosen).not.toHaveBeenCalled()
  await act(async () => rerender(<BarTab options={options()} current={undefined} onCurrentChange={chosen} />))
  expect(chosen).not.toHaveBeenCalled()
  rerender(<BarTab options={[{ label: 'New', value: 7 }]} current={undefined} onCurrentChange={chosen} />)
  expect(chosen).toHaveBeenCalledWith(7)
})

test('tabs are found by label and by value', () => {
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
