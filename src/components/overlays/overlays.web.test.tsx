/*
 * Tests the alerts of the web version in a real DOM tree, with React DOM and plain DOM queries.
 * Three alerts are stacked over a page with a text field and closed one by one from the top, by
 * Escape or a button. `pressed` records whose handlers ran.
 */
import { act } from 'react'
import { createRoot } from 'react-dom/client'
import { TextInput } from 'react-native'

import { showAlert } from '@/utils/messages'

import { OverlayHosts } from './OverlayHosts'

jest.useFakeTimers()
// Tells React that this environment supports `act`; otherwise it logs warnings.
Object.assign(globalThis, { IS_REACT_ACT_ENVIRONMENT: true })

const dialogs = () => Array.from(document.querySelectorAll('[role=alertdialog]'))
/**
 * The whole text must match, so 'Pay' doesn't find 'Not now' or a title.
 */
const button = (name: string) =>
  Array.from(document.querySelectorAll<HTMLElement>('[role=button]')).find(
    ({ textContent }) => textContent === name,
  )!
const press = (name: string) => act(() => button(name).click())
/** Presses Escape in a text field, which stops key events. */
const pressEscape = () =>
  act(() =>
    document
      .querySelector('input')!
      .dispatchEvent(new KeyboardEvent('keydown', { key: 'Escape', bubbles: true, cancelable: true })),
  )
const settle = () => act(() => jest.advanceTimersByTime(1000))

test('web alerts stack, show their texts literally and close only by one of their buttons', () => {
  const root = createRoot(document.body.appendChild(document.createElement('div')))
  act(() =>
    root.render(
      <OverlayHosts>
        <TextInput />
      </OverlayHosts>,
    ),
  )
  const pressed: string[] = []
  const alertButton = (text: string, style?: 'cancel') => ({ text, style, onPress: () => pressed.push(text) })

  act(() => {
    showAlert('Pay <b>350</b>?', '', [alertButton('Not now', 'cancel'), alertButton('Pay')])
    showAlert('Which one?', 'Both can be sent', [alertButton('Left'), alertButton('Right')])
    // Without a list of buttons, the alert gets a single OK button.
    showAlert('Arrived')
  })
  settle()
  expect(dialogs().map(({ textContent }) => textContent)).toEqual([
    'Pay <b>350</b>?Not nowPay',
    'Which one?Both can be sentLeftRight',
    'ArrivedOK',
  ])
  // Only the topmost alert can be reached; both below it are `inert`.
  expect(dialogs().map((dialog) => dialog.hasAttribute('inert'))).toEqual([true, true, false])

  // Closes 'Arrived', whose only button leaves nothing to choose.
  pressEscape()
  settle()
  expect(dialogs()).toHaveLength(2)
  // Neither button declines, so Escape doesn't close the alert.
  pressEscape()
  settle()
  expect(dialogs()).toHaveLength(2)
  press('Right')
  settle()
  pressEscape()
  settle()
  // Escape on the first alert ran the handler of its `cancel` button, just as a press would.
  expect(pressed).toEqual(['Right', 'Not now'])
  expect(dialogs()).toEqual([])
  // The page below must be usable again once the last alert is gone.
  expect(document.querySelector('[inert]')).toBeNull()
})
