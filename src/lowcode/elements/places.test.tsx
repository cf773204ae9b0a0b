/*
 * Renders the same block twice, like two visits to a page, and checks that the second reserves the
 * heights that the first one measured.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native'

import { Picture } from '@/components/Picture'
import { Txt } from '@/components/Txt'

import { ImageGrid } from './ImageGrid'
import { StableHeight } from './StableHeight'

test('a page that loads again reserves the heights of its last visit', () => {
  const open = (isWaiting: boolean) => {
    render(
      <StableHeight name="services" isWaiting={isWaiting} hasFailed={false}>
        <ImageGrid config={{ imageConfigs: [{ url: 'https://shop.test/wide.png' }] }} bindData={{}} />
        <Txt>Services</Txt>
      </StableHeight>,
    )
    return JSON.stringify(screen.toJSON())
  }
  expect(open(false)).toContain('"height":150')
  // The test fires the load and layout events itself. They replace the initial picture height of
  // 150.
  act(() => screen.UNSAFE_getByType(Picture).props.onLoad({ width: 1125, height: 400 }))
  fireEvent(screen.getByText('Services'), 'layout', { nativeEvent: { layout: { width: 375, height: 320 } } })
  screen.unmount()

  // No event fires in this render, so both heights must come from what the first visit left
  // behind.
  const again = open(true)
  expect(again).toContain('"height":200')
  expect(again).toContain('"minHeight":320')
})
