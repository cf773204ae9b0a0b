/*
 * Tests the slideshow, the carousel and the CSS gradients. Fake timers drive the first two, so
 * times are exact and no test really waits. The carousel gets its layout and scroll events by
 * hand, since nothing is laid out or scrolled here.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native'
import { createRef } from 'react'
import { ScrollView } from 'react-native'

import { Txt } from '../Txt'
import { gradientCss } from './gradient'
import { ImagePlay, type ImagePlayHandle } from './ImagePlay'
import { Pager } from './Pager'

jest.mock('@/i18n/language', () => ({ $t: (key: string) => key }))
jest.useFakeTimers()

/**
 * `act` applies the state updates that the timers cause before the next expectation runs.
 */
const wait = (time: number) => act(() => jest.advanceTimersByTime(time))

test('a slideshow continues by itself, completes a fade when it is paused, and restarts after a reset', () => {
  const show = createRef<ImagePlayHandle>()
  const events: (number | string)[] = []
  const images = ['a', 'b', 'c'].map((name) => ({ uri: `https://img.test/${name}.jpg` }))
  const view = render(
    <ImagePlay
      ref={show}
      images={images}
      onImageChange={(index) => events.push(index)}
      onPlayComplete={() => events.push('end')}
    />,
  )
  // The first change comes after exactly 3200 ms. That fits an interval of 2000 in `Slideshow`:
  // 2000 - 200 = 1800 until the fade, then 400 and 1000 for its two steps.
  wait(3199)
  expect(events).toEqual([])
  wait(1)
  expect(events).toEqual([1])
  // Two more cycles of 3200 ms. 'end' precedes 0 because it is reported when the fade back to the
  // first image begins, and the index when it ends.
  wait(6400)
  expect(events).toEqual([1, 2, 'end', 0])

  // 2000 ms is past the 1800 at which the fade begins, so the pause falls into a running fade. It
  // still reports 1, but no cycle follows.
  wait(2000)
  fireEvent.press(screen.getByLabelText('actions.pause'))
  wait(10_000)
  // `splice(0)` returns the events and empties the array, so later expectations start afresh.
  expect(events.splice(0)).toEqual([1, 2, 'end', 0, 1])

  act(() => show.current!.play())
  wait(2000)
  // The reset again hits a running fade. That fade must not report its image; only 0 is reported,
  // and a full cycle follows.
  act(() => show.current!.reset())
  expect(events).toEqual([0])
  wait(3200)
  expect(events).toEqual([0, 1])
  // Unmounting has to stop the timers, or more events would arrive.
  view.unmount()
  wait(10_000)
  expect(events).toEqual([0, 1])
})

test('a slideshow of one image has no pause button', () => {
  render(<ImagePlay images={[{ uri: 'https://img.test/a.jpg' }]} />)
  expect(screen.queryByRole('button')).toBeNull()
})

describe('a carousel', () => {
  const scrollTo = jest.spyOn(ScrollView.prototype as never as { scrollTo: () => void }, 'scrollTo')
  const show = (props: object) => {
    const turned: number[] = []
    render(
      <Pager
        items={['One', 'Two', 'Three']}
        renderItem={(text) => <Txt>{text}</Txt>}
        onIndexChange={(index) => turned.push(index)}
        {...props}
      />,
    )
    // `Pager` renders its `ScrollView` only once it has a width. With 300, slides lie at multiples
    // of 300.
    fireEvent(screen.root, 'layout', { nativeEvent: { layout: { width: 300 } } })
    const scroll = (x: number) =>
      fireEvent.scroll(screen.UNSAFE_getByType(ScrollView), { nativeEvent: { contentOffset: { x } } })
    return { turned, scroll }
  }

  test('moves on by itself, and from the last slide to the first without a jump', () => {
    const { turned, scroll } = show({ loop: true, autoplay: 3 })
    // With the copies, the positions hold slides 2, 0, 1, 2, 0, and the carousel starts at x =
    // 300. 1200 is position 4, the copy of the first slide, from which it jumps to the original at
    // 300.
    for (const x of [600, 900, 1200]) {
      wait(3000)
      scroll(x)
    }
    expect(turned).toEqual([1, 2, 0])
    expect(scrollTo).toHaveBeenLastCalledWith({ x: 300, animated: false })
  })

  test('follows a swipe and stops at both ends', () => {
    const { turned, scroll } = show({ autoplay: 0 })
    // 100 rounds to position 0, which is already current, and 200 to position 1. 650 lies beyond
    // the last slide at 600 and still counts as slide 2.
    for (const x of [100, 200, 300, 650, 600]) scroll(x)
    expect(turned).toEqual([1, 2])
  })
})

// The third gradient has no corner keyword: its line is level, so `atan2` gives 0, and adding 90
// makes 90deg. Without locations, its middle colour lands at 1 / 2 = 50%.
test('converts gradients to CSS', () => {
  const two = ['#000', '#fff']
  expect([
    gradientCss({ colors: two }),
    gradientCss({ colors: two, locations: [0.2, 0.8], end: { x: 1, y: 1 } }),
    gradientCss({ colors: ['a', 'b', 'c'], start: { x: 0, y: 0.5 }, end: { x: 1, y: 0.5 } }),
    gradientCss({ colors: two, useAngle: true, angle: 45 }),
  ]).toEqual([
    'linear-gradient(to bottom, #000 0%, #fff 100%)',
    'linear-gradient(to bottom right, #000 20%, #fff 80%)',
    'linear-gradient(90deg, a 0%, b 50%, c 100%)',
    'linear-gradient(45deg, #000 0%, #fff 100%)',
  ])
})
