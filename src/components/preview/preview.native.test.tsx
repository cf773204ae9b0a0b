/*
 * Drives the preview through its public event and simulated pan gestures, and reads the result
 * from the accessibility labels of the pictures. The gallery mounts only the current image and its
 * neighbours, so the list of labels also tells which image is current.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native'
import { DeviceEventEmitter, Platform } from 'react-native'
import 'react-native-gesture-handler/jestSetup'
import { fireGestureHandler, getByGestureTestId } from 'react-native-gesture-handler/jest-utils'

import { GlobalPreviewImages } from './GlobalPreviewImages'
import { previewImages } from './previewImages'

// Returns the key as the translation, so labels read like `text.image 3 / 4`.
jest.mock('@/i18n/language', () => ({ $t: (key: string) => key }))
jest.useFakeTimers({ doNotFake: ['queueMicrotask'] })

const pictures = [1, 2, 3, 4].map((number) => `https://img.test/${number}.jpg`)
const shown = () => screen.queryAllByLabelText(/text.image \d/).map((one) => one.props.accessibilityLabel)
const open = (...args: Parameters<typeof previewImages>) => act(async () => previewImages(...args))
const swipe = (translationX: number, translationY: number) => {
  // The distance also serves as the speed. The first event carries only the speed, from which the
  // pan chooses its mode, and the second one the distance.
  const velocity = { velocityX: translationX, velocityY: translationY }
  return act(async () =>
    fireGestureHandler(getByGestureTestId('swipe'), [velocity, { translationX, translationY, ...velocity }]),
  )
}

test('shows the image with its neighbours, and closes by the close button or the back button', async () => {
  render(<GlobalPreviewImages />)
  // Index 3 is the last of four images, so there is only a neighbour before it.
  await open(pictures, 3)
  expect(shown()).toEqual(['text.image 3 / 4', 'text.image 4 / 4'])
  await open(pictures.slice(1))
  expect(shown()).toEqual(['text.image 1 / 3', 'text.image 2 / 3'])

  if (Platform.OS === 'android') act(() => DeviceEventEmitter.emit('hardwareBackPress'))
  else fireEvent.press(screen.getByLabelText('actions.close'))
  expect(shown()).toEqual([])
})

test('shows the next image after a swipe sideways, and closes after a swipe down', async () => {
  render(<GlobalPreviewImages />)
  await open(pictures)
  // Too short: -20 projects to -24, far from half a window. The next swipe goes back from the
  // first image, which keeps the index at 0.
  await swipe(-20, 0)
  await swipe(500, 0)
  expect(shown()).toHaveLength(2)
  await swipe(-500, 20)
  expect(shown()).toEqual(['text.image 1 / 4', 'text.image 2 / 4', 'text.image 3 / 4'])
  // An upward swipe is vertical too, but neither its distance nor its speed is positive, so the
  // gallery stays open.
  await swipe(0, -400)
  expect(shown()).toHaveLength(3)
  await swipe(0, 400)
  expect(shown()).toEqual([])
})
