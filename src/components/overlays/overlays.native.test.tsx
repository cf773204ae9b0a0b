/*
 * Tests sheets, panels, toasts, alerts and the loading overlay through what a user would find on
 * the screen. Each test mounts a small page with `OverlayHosts` through `show`, opens overlays by
 * a ref or by the app-wide functions, and then checks texts and mock calls. The clock is fake, so
 * an animation or a toast gets further only when `pass` moves it.
 */
import { NavigationContext } from '@react-navigation/native'
import { act, fireEvent, render, screen } from '@testing-library/react-native'
import { createRef, type ComponentProps, type ReactNode } from 'react'
import { DeviceEventEmitter, Keyboard, Platform, Text, View } from 'react-native'

import { $emit } from '@/base/events'
import { hidePageLoading, showPageLoading } from '@/utils/pageLoading'
import { showAlert, dismissAlert } from '@/utils/messages'
import { showPageActionSheet } from '@/utils/pageActionSheet'
import { showPageToast } from '@/utils/pageToast'

import { LoadStatus } from '../LoadStatus'
import { OverlayHosts } from './OverlayHosts'
import type { PopupHandle } from './popupHandle'
import { PopupModal } from './PopupModal'
import { SimplePopupModal } from './SimplePopupModal'

jest.useFakeTimers()
/**
 * `act` renders the state changes that the timers cause before the next check. Jest's fake clock
 * moves `Date.now` too, on which the double press check in `overlayStack` relies.
 */
const pass = (time: number) => act(() => jest.advanceTimersByTime(time))
/**
 * `BackHandler` listens for this device event on Android, so the press takes the real way through
 * `listenForClose` to the topmost overlay.
 */
const pressBack = () => act(() => DeviceEventEmitter.emit('hardwareBackPress'))
// Portals render in place in tests, so the overlays are beside the screens that they cover.
const show = (overlays: ReactNode) =>
  render(
    <>
      <OverlayHosts>
        <Text>Page</Text>
      </OverlayHosts>
      {overlays}
    </>,
  )

/**
 * Mounts a closed sheet and opens it through its ref. `props` are spread last, so a test can
 * replace the defaults, such as `onRequestClose`.
 */
function showSheet(props: ComponentProps<typeof SimplePopupModal> = {}) {
  const sheet = createRef<PopupHandle>()
  const closed = jest.fn()
  show(
    <SimplePopupModal ref={sheet} onRequestClose={closed} showCloseButton {...props}>
      <Text>Routes</Text>
    </SimplePopupModal>,
  )
  // The content isn't rendered before the first `open`, so a match after it proves that the sheet
  // has opened.
  expect(screen.queryByText('Routes')).toBeNull()
  act(() => sheet.current!.open())
  return { sheet: sheet.current!, closed }
}

test('a sheet calls onRequestClose once when its button closes it, and can be reopened during the animation', () => {
  const { sheet, closed } = showSheet()
  // `getByRole` throws if it finds more than one button: the close button must stay the only one
  // in this tree.
  fireEvent.press(screen.getByRole('button'))
  expect(closed).toHaveBeenCalledTimes(1)
  // Still within the closing animation. If its end weren't cancelled by `open`, the sheet would
  // vanish during the next 1000 ms.
  pass(100)
  act(() => sheet.open())
  pass(1000)
  expect(screen.getByText('Routes')).toBeVisible()
  act(() => sheet.close())
  pass(1000)
  expect(screen.queryByText('Routes')).toBeNull()
  // Still 1 after two closings: `close` on the ref doesn't call `onRequestClose`, only the button
  // did.
  expect(closed).toHaveBeenCalledTimes(1)
})

test('a closing sheet closes the keyboard and keeps its native views', () => {
  // Set before the sheet opens, since `moveFocusInto` hands out the `Keyboard.dismiss` that it
  // finds at that time. A later spy would miss that call.
  const endTyping = jest.spyOn(Keyboard, 'dismiss')
  const { sheet } = showSheet()
  // Opening closes the keyboard too; without this line, that call would be counted with the one of
  // the closing.
  endTyping.mockClear()
  act(() => sheet.close())
  expect(endTyping).toHaveBeenCalledTimes(1)
  // The screens, the sheet and its content are the views that can be hidden from screen readers.
  const hiding = screen.UNSAFE_getAllByType(View).filter(({ props }) => 'aria-hidden' in props)
  // The filter looks for the key `aria-hidden`, not its value, so views that aren't hidden at the
  // moment are checked as well.
  expect(hiding.map(({ props }) => props.collapsable)).toEqual([false, false, false])
})

test('a sheet stays open if canClose returns false', () => {
  const { closed } = showSheet({ canClose: () => false })
  fireEvent.press(screen.getByRole('button'))
  // Longer than the closing animation, so a sheet that closes in spite of `canClose` would be gone
  // by now.
  pass(1000)
  expect(screen.getByText('Routes')).toBeVisible()
  expect(closed).not.toHaveBeenCalled()
})

test('a sheet hides while another screen covers its own, and returns unchanged', () => {
  let focused = true
  // Collects the listeners of all event names together, so `focus` below calls those for gaining
  // and for losing the focus alike.
  const listeners: (() => void)[] = []
  const navigation = {
    isFocused: () => focused,
    addListener: (_: string, listener: () => void) => {
      listeners.push(listener)
      return () => {}
    },
  } as unknown as ComponentProps<typeof NavigationContext.Provider>['value']
  const sheet = createRef<PopupHandle>()
  show(
    <NavigationContext.Provider value={navigation}>
      <SimplePopupModal ref={sheet}>
        <Text>Routes</Text>
      </SimplePopupModal>
    </NavigationContext.Provider>,
  )
  // Changes the flag before it calls the listeners, so that one that asks `isFocused` gets the new
  // state.
  const focus = (now: boolean) => {
    focused = now
    act(() => listeners.forEach((listener) => listener()))
  }
  act(() => sheet.current!.open())
  focus(false)
  expect(screen.queryByText('Routes')).toBeNull()
  // There is no second `open`: the sheet has to remember by itself that it was open.
  focus(true)
  expect(screen.getByText('Routes')).toBeVisible()
})

test('a panel calls onClose after its closing animation, but not if it is reopened meanwhile', () => {
  const panel = createRef<PopupHandle>()
  const ended = jest.fn()
  show(
    <PopupModal ref={panel} onClose={ended}>
      <Text>Filters</Text>
    </PopupModal>,
  )
  act(() => panel.current!.open())
  act(() => panel.current!.close())
  // Halfway through the closing animation of 400 ms. Its end would fall into the next 1000 ms and
  // call `onClose` if reopening didn't cancel it.
  pass(200)
  act(() => panel.current!.open())
  pass(1000)
  expect(ended).not.toHaveBeenCalled()
  expect(screen.getByText('Filters')).toBeVisible()
  act(() => panel.current!.close())
  // 399 ms and then 1 ms pin the length of the animation: `onClose` must come at 400 ms, neither
  // earlier nor later. A change of the duration has to be made here too.
  pass(399)
  expect(ended).not.toHaveBeenCalled()
  pass(1)
  expect(ended).toHaveBeenCalledTimes(1)
  expect(screen.queryByText('Filters')).toBeNull()
})

test('toasts stack, repeated ones are dropped, and each disappears after its own duration', () => {
  show(null)
  const texts = () => screen.queryAllByText(/^[AB]$/).map((text) => text.props.children)
  // The second A repeats the toast before it and is dropped, along with its 5000 ms. The last A
  // stays, because B is between them. The first A ends at 1000 ms, B by 2000 ms and the last A at
  // 3000 ms. B shows that a duration of 0 doesn't mean none: it is still there after 1000 ms.
  act(() => {
    showPageToast('A', 'info', 1000)
    showPageToast('A', 'info', 5000)
    showPageToast('B', 'success', 0)
    showPageToast('A', 'info', 3000)
  })
  expect(texts()).toEqual(['A', 'B', 'A'])
  pass(1000)
  expect(texts()).toEqual(['B', 'A'])
  pass(1000)
  expect(texts()).toEqual(['A'])
  pass(1000)
  expect(texts()).toEqual([])
})

test('the error of a failed load is only shown on its screen, the error of a press also as a toast', () => {
  const ofLoad = () => $emit('PAGE_TOAST_SHOW', { text: 'Not for you', isReadError: true })
  show(null)
  act(ofLoad)
  // Nothing on this page shows the error itself, so the one match is the toast.
  expect(screen.getAllByText('Not for you')).toHaveLength(1)
  // `screen` now refers to this new tree, so the first toast isn't counted. The one match below is
  // the text of `LoadStatus`; a toast would make it two.
  show(<LoadStatus text="Not for you" error={{ success: false }} />)
  act(ofLoad)
  expect(screen.getAllByText('Not for you')).toHaveLength(1)
  act(() => showPageToast('Not for you'))
  expect(screen.getAllByText('Not for you')).toHaveLength(2)
})

test('an alert replaces the toast with the same text', () => {
  show(null)
  act(() => showPageToast('Sold out'))
  act(() => showAlert('Tip', 'Sold out'))
  // The query would also find an alert drawn in this tree. This one isn't, unlike the alert with
  // `isDismissible` in the last test.
  expect(screen.queryByText('Sold out')).toBeNull()
})

test('the loading overlay shows the text of the last call and closes with the first hide', () => {
  show(null)
  act(() => showPageLoading('Creating order'))
  expect(screen.getByText('Creating order')).toBeVisible()
  // The screen below is hidden from screen readers.
  expect(screen.queryByText('Page')).toBeNull()
  // A call without a text brings back the default text instead of keeping the earlier one.
  act(() => showPageLoading())
  expect(screen.getByText('加载中...')).toBeVisible()
  // One hide ends two calls of `showPageLoading`: they aren't counted.
  act(() => hidePageLoading())
  expect(screen.queryByText('加载中...')).toBeNull()
  expect(screen.getByText('Page')).toBeVisible()
})

// Only Android sends the event of the back button, so the test isn't even registered elsewhere.
if (Platform.OS === 'android') {
  test('the back button closes the topmost overlay and skips the loading overlay', () => {
    const { closed } = showSheet()
    const cancel = jest.fn()
    act(() => showPageLoading())
    // From bottom to top, the layers are now sheet, loading and action sheet. The first press
    // closes the action sheet. The second passes over the loading overlay, which has no
    // `requestClose`, and reaches the sheet.
    act(() => showPageActionSheet({ itemList: ['Shenzhen'], cancel }))
    pressBack()
    expect(cancel).toHaveBeenCalledTimes(1)
    expect(closed).not.toHaveBeenCalled()
    // Without this delay, the next press would be the second half of a double press.
    pass(1000)
    pressBack()
    expect(closed).toHaveBeenCalledTimes(1)
    act(() => hidePageLoading())
  })
}

test('dismissAlert closes an alert that is still open', () => {
  show(null)
  // Both calls get this same array: it is all that `dismissAlert` receives to tell which alert is
  // meant.
  const buttons = [{ text: 'Not yet', style: 'cancel' as const }, { text: 'Done' }]
  act(() => showAlert('Alipay', 'Have you paid?', buttons, { isDismissible: true }))
  // Serves as a check: `getByText` throws if the alert isn't shown.
  screen.getByText('Have you paid?')
  act(() => dismissAlert(buttons))
  expect(screen.queryByText('Have you paid?')).toBeNull()
})
