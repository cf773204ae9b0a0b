/*
 * Checks which text a form receives from `TxtInput` and which text the field shows meanwhile. The
 * two can differ while a comma is still ambiguous or an input method is composing, so the later
 * tests hold the value in a small form component and compare both after each key.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native'

import { useState } from 'react'

import { codeField, TxtInput, type TxtInputProps } from './TxtInput'

// Each row has the props, the typed text and the text the form must get. A lone comma as in 1,5 is
// a decimal one, while those in 1,234,000.50 separate thousands. The last row has no number
// keyboard, so even its full-width letter stays.
test.each<[TxtInputProps, string, string]>([
  [{ keyboardType: 'decimal-pad' }, '１２．５', '12.5'],
  [{ inputMode: 'decimal' }, '１２．５', '12.5'],
  [{ inputMode: 'numeric' }, '１００', '100'],
  [{ keyboardType: 'numeric' }, '1,234,000.50', '1234000.50'],
  [{ keyboardType: 'numeric' }, '1,5', '1.5'],
  [{ keyboardType: 'phone-pad' }, '０９１２,3', '0912,3'],
  [codeField, '123 456', '123456'],
  // A phone number as copied from the contacts of an iPhone.
  [{ digits: 11 }, '\u202d0912\u2011345\u2011678\u202c', '0912345678'],
  [{}, 'Ｔ-shirt 12.5', 'Ｔ-shirt 12.5'],
])('a field with %j turns "%s" into "%s"', (props, typed, expected) => {
  const onChange = jest.fn()
  render(<TxtInput label="Field" onChangeText={onChange} {...props} />)
  fireEvent.changeText(screen.getByLabelText('Field'), typed)
  expect(onChange).toHaveBeenCalledWith(expected)
})

test('shows a typed comma until it turns out to separate thousands', () => {
  const values: string[] = []
  function Amount() {
    const [amount, setAmount] = useState('')
    values.push(amount)
    return <TxtInput label="Amount" keyboardType="numeric" value={amount} onChangeText={setAmount} />
  }
  render(<Amount />)
  const field = screen.getByLabelText('Amount')
  // Adds each key to what the field shows, as a real keyboard does.
  const shown = [...'12,345'].map((key) => {
    fireEvent.changeText(field, field.props.value + key)
    return field.props.value
  })
  // The sixth key completes a group of three digits, so 12.34 becomes 12345 and the field drops
  // its comma.
  expect(shown).toEqual(['1', '12', '12,', '12,3', '12,34', '12345'])
  expect(values).toEqual(['', '1', '12', '12.', '12.3', '12.34', '12345'])
})

test('keeps the text of an input method in the field until the form changes its value', () => {
  let value = ''
  let reset = () => {}
  // Drops leading zeros, as some forms do.
  function Amount() {
    const [amount, setAmount] = useState('')
    value = amount
    reset = () => setAmount('500')
    const change = (text: string) => setAmount(text.replace(/^0/, ''))
    return <TxtInput label="Amount" keyboardType="numeric" value={amount} onChangeText={change} />
  }
  render(<Amount />)
  const field = screen.getByLabelText('Amount')
  const type = (text: string, isComposing: boolean) => {
    // This event goes first: it carries `isComposing`, which the field needs when it handles the
    // text.
    fireEvent(field, 'change', { nativeEvent: { text, isComposing } })
    fireEvent.changeText(field, text)
    return [field.props.value, value]
  }
  // The form turns 0 into an empty value, yet the composed text stays until composing ends with
  // the third call.
  expect(type('０', true)).toEqual(['０', ''])
  expect(type('０５', true)).toEqual(['０５', '5'])
  expect(type('０５0', false)).toEqual(['50', '50'])
  type('０１', true)
  // The value has already followed the composed 01 once, to 1. This second change comes from the
  // form, so it replaces the composed text.
  act(() => reset())
  expect(field.props.value).toBe('500')
})
