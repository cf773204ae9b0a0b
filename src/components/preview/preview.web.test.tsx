/*
 * Tests the preview in a DOM: it opens through the event, is operated by clicks and hand-made
 * touch events, and is read from the page text, the image address and the inline transform. All
 * tests share one root that is rendered once, so a test starts with the state that the previous
 * one left. Animations run on fake timers, and `settle` has to be called before reading a value
 * that is still moving.
 */
import { act } from 'react'
import { createRoot } from 'react-dom/client'

import { GlobalPreviewImages } from './GlobalPreviewImages'
import { previewImages } from './previewImages'

jest.mock('@/i18n/language', () => ({ $t: (key: string) => key }))
jest.useFakeTimers()
// Tells React that `act` is in use here. Without it, React warns about updates.
Object.assign(globalThis, { IS_REACT_ACT_ENVIRONMENT: true })

const pictures = ['https://img.test/1.jpg', 'https://img.test/2.jpg', 'https://img.test/3.jpg']
/**
 * The `!` only satisfies the type checker: without an open preview this returns null, which the
 * first test relies on.
 */
const picture = () => document.querySelector('img')!
/**
 * The element with the zoom transform, two levels above the `img`. A change in the nesting of the
 * picture breaks this lookup.
 */
const frame = () => picture().parentElement!.parentElement!
const button = (name: string) => document.querySelector<HTMLElement>(`[aria-label="${name}"]`)!
const press = (name: string) => act(() => button(name).click())
/**
 * Moves the fake clock far enough for running animations to end.
 */
const settle = () => act(() => jest.advanceTimersByTime(3000))
const counter = () => /\d+ \/ \d+/.exec(document.body.textContent!)?.[0]

/**
 * Keeps growing over all touches, by 16 ms per event, so that no event appears older than the one
 * before.
 */
let time = 0
type Point = [x: number, y: number]
/** Simulates a touch: each argument is a step with the positions of all fingers. */
function touch(...steps: Point[][]) {
  // The position in the list becomes the identifier, so a finger must keep its place in each step.
  const touches = (points: Point[]) =>
    points.map(([pageX, pageY], identifier) => ({ identifier, pageX, pageY, target: picture() }))
  // `changed` differs from `points` only at the end of a touch: no finger is left, but the lifted
  // ones must still be reported.
  const send = (name: string, points: Point[], changed = points) =>
    act(() => {
      const event = new Event(name, { bubbles: true, cancelable: true })
      // `timeStamp` is a read-only getter of events, so plain assignment can't set it.
      Object.defineProperty(event, 'timeStamp', { value: (time += 16) })
      picture().dispatchEvent(
        Object.assign(event, { touches: touches(points), changedTouches: touches(changed), force: 1 }),
      )
    })
  send('touchstart', steps[0])
  steps.slice(1).forEach((points) => send('touchmove', points))
  send('touchend', [], steps.at(-1)!)
}
const shownTransform = () => frame().style.transform

beforeAll(() => {
  const root = createRoot(document.body.appendChild(document.createElement('div')))
  act(() => root.render(<GlobalPreviewImages />))
})

test('opens at the given image, shows the others, accepts a new list and closes', async () => {
  await act(async () => previewImages(pictures, 1))
  settle()
  expect([counter(), picture().src]).toEqual(['2 / 3', pictures[1]])
  press('text.nextPage')
  expect([counter(), picture().src]).toEqual(['3 / 3', pictures[2]])
  expect(button('text.nextPage').getAttribute('aria-disabled')).toBe('true')

  // Replaces the list while the preview is open. Without an index it starts at the first image,
  // not at the third one shown before.
  await act(async () => previewImages(pictures.slice(1)))
  expect([counter(), picture().src]).toEqual(['1 / 2', pictures[1]])
  expect(button('text.prevPage').getAttribute('aria-disabled')).toBe('true')
  press('actions.close')
  expect(picture()).toBeNull()
})

test('zooms with two fingers from one to three times, and moves only a zoomed image', async () => {
  await act(async () => previewImages(pictures))
  settle()
  const atRest = 'scale(1) translateX(0px) translateY(0px)'
  // One finger moves by 80 and 30, but an image at zoom 1 has to stay in place.
  touch([[100, 100]], [[140, 100]], [[180, 130]])
  expect(shownTransform()).toBe(atRest)

  // The fingers go from 100 to 900 apart, nine times as far, so the zoom stops at its limit of 3.
  touch(
    [
      [100, 100],
      [200, 100],
    ],
    [
      [90, 100],
      [210, 100],
    ],
    [
      [0, 100],
      [900, 100],
    ],
  )
  expect(shownTransform()).toBe('scale(3) translateX(0px) translateY(0px)')
  touch([[100, 100]], [[120, 100]], [[150, 130]])
  // Checks only that both offsets are positive whole numbers, not how far the image moved.
  expect(shownTransform()).toMatch(/^scale\(3\) translateX\([1-9]\d*px\) translateY\([1-9]\d*px\)$/)

  // Changing the page has to undo both the zoom and the offset of the previous steps.
  press('text.nextPage')
  settle()
  expect(shownTransform()).toBe(atRest)
  // The fingers close from 900 to 100, which would give a ninth of the size: the zoom stays at 1.
  touch(
    [
      [0, 100],
      [900, 100],
    ],
    [
      [10, 100],
      [890, 100],
    ],
    [
      [100, 100],
      [200, 100],
    ],
  )
  expect(shownTransform()).toBe(atRest)
})
