/*
 * Checks how `Empty` turns its padding string into four sides, and when its children appear.
 */
import { render, screen } from '@testing-library/react-native'
import { StyleSheet, Text } from 'react-native'

import { Empty } from './Empty'

jest.mock('@/i18n/language', () => ({ $t: (key: string) => key }))
// Leaves lengths unscaled, so the expected numbers equal those in the padding strings.
jest.mock('@/base/scale', () => ({ tpx: (length: number) => length }))

// With two values, the left side takes over the right one: "10px 20px" gives 20 on both, and the
// bottom stays 0.
test.each([
  ['80px 0 0', [80, 0, 0, 0]],
  ['10px 20px', [10, 20, 0, 20]],
  ['20px', [20, 0, 0, 0]],
  ['1px 2px 3px 4px', [1, 2, 3, 4]],
])('parses the padding "%s" of a page design', (padding, expected) => {
  render(<Empty padding={padding} />)
  const style = StyleSheet.flatten(screen.getByTestId('empty').props.style)
  expect([style.paddingTop, style.paddingRight, style.paddingBottom, style.paddingLeft]).toEqual(expected)
})

// A single space is a truthy string, so it counts as a text and keeps the children hidden.
test('shows its children only without a text', () => {
  const { rerender } = render(
    <Empty tipText=" ">
      <Text>Way on</Text>
    </Empty>,
  )
  expect(screen.queryByText('Way on')).toBeNull()
  rerender(
    <Empty tipText="">
      <Text>Way on</Text>
    </Empty>,
  )
  expect(screen.getByText('Way on')).toBeTruthy()
})
