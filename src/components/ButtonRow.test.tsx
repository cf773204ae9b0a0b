/*
 * Checks that a narrow `ButtonRow` gets `flex: 1`, which keeps it within the width left by its
 * neighbours.
 */
import { render, screen } from '@testing-library/react-native'
import { StyleSheet } from 'react-native'

import { ButtonRow } from './ButtonRow'

test('takes only the space that is left beside other content', () => {
  render(<ButtonRow narrow buttons={[{ text: 'Cancel', onPress: () => {} }]} />)
  expect(StyleSheet.flatten(screen.root.props.style)).toMatchObject({ flex: 1 })
})
