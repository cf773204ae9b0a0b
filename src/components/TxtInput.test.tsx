import { fireEvent, render, screen } from '@testing-library/react-native'

import { codeField, TxtInput, type TxtInputProps } from './TxtInput'

test.each<[TxtInputProps, string, string]>([
  [{ keyboardType: 'decimal-pad' }, '１２．５', '12.5'],
  [{ inputMode: 'decimal' }, '１２．５', '12.5'],
  [{ inputMode: 'numeric' }, '１００', '100'],
  [{ keyboardType: 'numeric' }, '1,234,000.50', '1234000.50'],
  [{ keyboardType: 'numeric' }, '1,5', '1,5'],
  [codeField, '123 456', '123456'],
  [{}, 'Ｔ-shirt 12.5', 'Ｔ-shirt 12.5'],
])('in a field with %j the text %s reads %s', (props, typed, expected) => {
  const heard = jest.fn()
  render(<TxtInput label="Field" onChangeText={heard} {...props} />)
  fireEvent.changeText(screen.getByLabelText('Field'), typed)
  expect(heard).toHaveBeenCalledWith(expected)
})
