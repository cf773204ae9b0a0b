import { fireEvent, render, screen } from '@testing-library/react-native'

import { Search } from './Search'

jest.mock('@/i18n/language', () => ({ $t: (key: string) => key }))

test('calls onInput and onConfirm with the text, and only onClear when the field is cleared', () => {
  const heard: string[] = []
  render(
    <Search
      placeholder="Waybill"
      onInput={(text) => heard.push(`typed ${text}`)}
      onConfirm={(text) => heard.push(`confirmed ${text}`)}
      onClear={() => heard.push('cleared')}
    />,
  )
  const field = screen.getByPlaceholderText('Waybill')
  expect(screen.queryByLabelText('actions.empty')).toBeNull()
  fireEvent.changeText(field, 'SF 1 ')
  fireEvent(field, 'submitEditing')
  fireEvent.press(screen.getByLabelText('actions.empty'))
  expect(heard).toEqual(['typed SF 1 ', 'confirmed SF 1 ', 'cleared'])
  expect(field.props.value).toBe('')
})
