import { render, screen } from '@testing-library/react-native'
import { StyleSheet } from 'react-native'

import { ButtonRow } from './ButtonRow'

test('buttons take what other things leave them, not the whole bar', () => {
  render(<ButtonRow narrow buttons={[{ text: 'Cancel', onPress: () => {} }]} />)
  expect(StyleSheet.flatten(screen.root.props.style)).toMatchObject({ flex: 1 })
})
