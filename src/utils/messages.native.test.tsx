/*
 * Checks how alerts and action sheets appear on iOS and Android. The native dialogs are mocked, so
 * a test reads the buttons from the recorded call and presses them itself, while dialogs that the
 * app renders are seen through their events. The file runs on both platforms, and `ios` decides
 * which tests exist.
 */
import { ActionSheetIOS, Alert, AppState, Platform } from 'react-native'

import { $on, $once } from '@/base/events'

import { confirmAlert } from './confirmAlert'
import { showActionSheet, showAlert } from './messages'
import type { PageActionSheetOptions } from './pageActionSheet'

const ios = Platform.OS === 'ios'
const alert = jest.spyOn(Alert, 'alert').mockImplementation(() => {})

/**
 * Opens a sheet and returns what its callbacks report and what was emitted for the app's own
 * sheet.
 */
function openSheet(overrides: Partial<PageActionSheetOptions> = {}) {
  const results: unknown[] = []
  const options = {
    itemList: ['Upload', 'Crop and upload', 'Third'],
    success: ({ tapIndex }: { tapIndex: number }) => results.push(tapIndex),
    cancel: () => results.push('cancelled'),
    ...overrides,
  }
  const emitted: unknown[] = []
  const stop = $once('PAGE_ACTION_SHEET_SHOW', (payload) => emitted.push(payload))
  showActionSheet(options)
  // Removes the listener if nothing was emitted. Otherwise it would record the sheet of a later
  // test.
  stop()
  return { results, emitted, options }
}

beforeEach(() => alert.mockClear())

test('shows a native alert with all options', () => {
  const onStay = jest.fn()
  showAlert('Leave?', 'Nothing is saved', [{ text: 'Stay', style: 'cancel', onPress: onStay }], {
    cancelable: false,
  })
  // Takes the single button out of the array, so that the test can press it below.
  const [title, message, [button], options] = alert.mock.lastCall as any
  expect([title, message, options.cancelable]).toEqual(['Leave?', 'Nothing is saved', false])
  expect(button).toMatchObject({ text: 'Stay', style: 'cancel' })
  button.onPress()
  expect(onStay).toHaveBeenCalled()
})

if (ios) {
  test('iOS shows a native action sheet, whose last item cancels', () => {
    const sheet = jest.spyOn(ActionSheetIOS, 'showActionSheetWithOptions').mockImplementation(() => {})
    const { results } = openSheet({ isAndroidAlert: true })
    const [{ options, cancelButtonIndex }, choose] = sheet.mock.calls[0]
    expect(options[cancelButtonIndex!]).toBe('取消')
    // The three items have the indexes 0 to 2, so 2 is `Third`, and 3 is the cancel item added
    // after them.
    choose(2)
    choose(3)
    expect(results).toEqual([2, 'cancelled'])
  })
} else {
  test('Android shows the app’s own action sheet, or a dialog with two options', () => {
    const plain = openSheet()
    expect(plain.emitted).toEqual([plain.options])
    expect(alert).not.toHaveBeenCalled()

    const { results, emitted } = openSheet({ isAndroidAlert: true })
    const buttons = alert.mock.calls[0][2]!
    // Presses all three buttons in turn to see what each reports. `Third` has no button, since the
    // dialog offers only the first two items.
    buttons.forEach(({ onPress }) => onPress?.())
    expect(results).toEqual([0, 1, 'cancelled'])
    expect(emitted).toEqual([])
  })

  test('Android shows alerts in the app that would get lost as native dialogs', async () => {
    const emitted: unknown[] = []
    $on('PAGE_ALERT_SHOW', (dialog) => emitted.push(dialog?.title))
    // The mocked dialog stays open until `onDismiss` runs, so the second alert must go to the app.
    const first = confirmAlert('First?', '')
    showAlert('Second?')
    expect([alert.mock.calls.length, emitted]).toEqual([1, ['Second?']])
    // Android may dismiss the dialog without a button press.
    alert.mock.lastCall![3]!.onDismiss!()
    // The dismissal counts as a refusal. Without it, the caller of `confirmAlert` would wait
    // forever.
    expect(await first).toBe(false)

    const { currentState } = AppState
    // Only the third alert meets an app in the background. The state is restored before the
    // fourth, which is native again because the first dialog was closed.
    AppState.currentState = 'background'
    showAlert('Third?')
    AppState.currentState = currentState
    showAlert('Fourth?')
    expect([alert.mock.lastCall![0], emitted]).toEqual(['Fourth?', ['Second?', 'Third?']])
  })
}
