/*
 * Types, submits and clears in one rendered field, logging every callback into one list, so the
 * order of the calls is checked too.
 */
import { fireEvent, render, screen } from '@testing-library/react-native'

import { Search } from './Search'

// Labels become their translation keys, hence the lookups of `actions.empty`.
jest.mock('@/i18n/language', () => ({ $t: (key: string) => key }))

test('calls onInput and onConfirm with the text, and only onClear when the field is cleared', () => {
  const calls: string[] = []
  render(
    <Search
      placeholder="Waybill"
      onInput={(text) => calls.push(`typed ${text}`)}
      onConfirm={(text) => calls.push(`confirmed ${text}`)}
      onClear={() => calls.push('cleared')}
    />,
  )
  const field = screen.getByPlaceholderText('Waybill')
  expect(screen.queryByLabelText('actions.empty')).toBeNull()
  // The trailing space shows that the text is passed on untrimmed.
  fireEvent.changeText(field, 'SF 1 ')
  fireEvent(field, 'submitEditing')
  fireEvent.press(screen.getByLabelText('actions.empty'))
  expect(calls).toEqual(['typed SF 1 ', 'confirmed SF 1 ', 'cleared'])
  expect(field.props.value).toBe('')
})
