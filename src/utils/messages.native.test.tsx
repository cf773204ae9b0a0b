import { ActionSheetIOS, Alert, Platform, type AlertButton } from 'react-native'

import { $once } from '@/base/events'

import { askMember } from './askMember'
import { showActionSheet, showAlert } from './messages'
import type { PageActionSheetOptions } from './pageActionSheet'

const ios = Platform.OS === 'ios'
const alert = jest.spyOn(Alert, 'alert').mockImplementation(() => {})

function ask(more: Partial<PageActionSheetOptions> = {}) {
  const answers: unknown[] = []
  const options = {
    itemList: ['Upload', 'Crop and upload', 'Third'],
    success: ({ tapIndex }: { tapIndex: number }) => answers.push(tapIndex),
    cancel: () => answers.push('cancelled'),
    ...more,
  }
  const drawn: unknown[] = []
  const stop = $once('PAGE_ACTION_SHEET_SHOW', (payload) => drawn.push(payload))
  showActionSheet(options)
  stop()
  return { answers, drawn, options }
}

beforeEach(() => alert.mockClear())

test('an alert is the system’s own, with everything the caller gave', () => {
  const buttons: AlertButton[] = [{ text: 'Stay', style: 'cancel' }]
  showAlert('Leave?', 'Nothing is saved', buttons, { cancelable: false })
  expect(alert).toHaveBeenCalledWith('Leave?', 'Nothing is saved', buttons, { cancelable: false })
})

test('a question that a newer dialog pushes aside is answered with no', async () => {
  const answer = askMember('Pay?', '')
  alert.mock.lastCall![3]!.onDismiss!()
  expect(await answer).toBe(false)
})

if (ios) {
  test('iOS asks with its own sheet, whose last entry gives up', () => {
    const sheet = jest.spyOn(ActionSheetIOS, 'showActionSheetWithOptions').mockImplementation(() => {})
    const { answers } = ask({ isAndroidAlert: true })
    const [{ options, cancelButtonIndex }, choose] = sheet.mock.calls[0]
    expect(options[cancelButtonIndex!]).toBe('取消')
    choose(2)
    choose(3)
    expect(answers).toEqual([2, 'cancelled'])
  })
} else {
  test('Android asks with the drawn sheet, or with a dialog of two where the caller wants it', () => {
    const plain = ask()
    expect(plain.drawn).toEqual([plain.options])
    expect(alert).not.toHaveBeenCalled()

    const { answers, drawn } = ask({ isAndroidAlert: true })
    const buttons = alert.mock.calls[0][2]!
    buttons.forEach(({ onPress }) => onPress?.())
    expect(answers).toEqual([0, 1, 'cancelled'])
    expect(drawn).toEqual([])
  })
}
