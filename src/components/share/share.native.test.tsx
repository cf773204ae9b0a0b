/*
 * Opens the card and presses its buttons by their English texts, then checks what reaches the
 * system's link and share functions or the alerts. The last test calls the WeChat functions
 * directly, with a fake bridge in place of the native one.
 */
import { fireEvent, render, screen, waitFor } from '@testing-library/react-native'
import { act, useEffect, useRef } from 'react'
import { Linking, Platform, Share } from 'react-native'

import { initLanguage } from '@/i18n/language'
import { registerBridge } from '@/platform/bridges'
import { showAlert, showToast } from '@/utils/messages'

import type { PopupHandle } from '../overlays/popupHandle'
import { ShareCard, type ShareCardProps } from './ShareCard'
import { shareToFriend, shareToTimeline } from './wechatShare'

jest.mock('@/utils/messages', () => ({ showAlert: jest.fn(), showToast: jest.fn() }))
jest.useFakeTimers()
beforeAll(() => initLanguage('en'))
// Clears the recorded calls but keeps the mocked functions in place, so that each test sees only
// its own alerts and toasts.
beforeEach(() => jest.clearAllMocks())
// Registers the name without an implementation, so that the fake bridge of one test does not
// remain for the next.
afterEach(() => registerBridge('WXShareBridge'))

/**
 * The sheet is opened through its handle, as a parent would do it. The effect runs after React has
 * attached the ref, so `card.current` is set by then.
 */
function Opened(props: ShareCardProps) {
  const card = useRef<PopupHandle>(null)
  useEffect(() => card.current?.open(), [])
  return <ShareCard ref={card} {...props} />
}

test('sends a link to LINE as one encoded text', async () => {
  const opened = jest.spyOn(Linking, 'openURL').mockResolvedValue()
  render(<Opened title="A b" url="x?y=1" />)
  // The asynchronous `act` lets the promises started by the press settle before the check.
  await act(async () => fireEvent.press(screen.getByText('line')))
  expect(opened).toHaveBeenCalledWith(expect.stringMatching(/\/R\/share\?text=A%20b%20x%3Fy%3D1$/))
})

test("passes the link to the system's share dialog, on Android within the text, and shows no save button without a poster", () => {
  const shared = jest
    .spyOn(Share, 'share')
    .mockResolvedValue({ action: 'sharedAction', activityType: undefined })
  render(<Opened title="Share" message="A mug" url="https://a.example/1" />)
  expect(screen.queryByText('Save Poster')).toBeNull()
  fireEvent.press(screen.getByText('More'))
  expect(shared).toHaveBeenCalledWith({
    message: Platform.OS === 'android' ? 'A mug https://a.example/1' : 'A mug',
    url: 'https://a.example/1',
    title: 'Share',
  })
})

// No bridge is registered here, so WeChat counts as not installed. That check comes before the one
// for empty content, hence the different second message.
test("shows an error if there is nothing to share or WeChat isn't installed", async () => {
  render(<Opened />)
  fireEvent.press(screen.getByText('line'))
  await waitFor(() => expect(showAlert).toHaveBeenCalledWith('Tip', 'Share failed'))
  fireEvent.press(screen.getByText('WeChat'))
  await waitFor(() => expect(showAlert).toHaveBeenLastCalledWith('Tip', 'Please install WeChat first'))
})

test('passes the fields of the content type to WeChat and shows the result', async () => {
  const shareToSession = jest
    .fn()
    .mockResolvedValueOnce({ success: true })
    .mockRejectedValueOnce(new Error('busy'))
  // Has no `shareToTimeline`: the text at the end must be refused before the bridge is used.
  registerBridge('WXShareBridge', { isWXAppInstalled: async () => ({ installed: true }), shareToSession })
  const page = { type: 'webpage', webpageUrl: 'https://a.example', title: 'A', text: 'dropped' } as const
  expect(await shareToFriend(page)).toEqual({ success: true })
  expect(shareToSession).toHaveBeenCalledWith({
    type: 'webpage',
    webpageUrl: 'https://a.example',
    title: 'A',
    description: '',
  })
  expect(showToast).toHaveBeenCalledWith('Share successful')
  expect(await shareToFriend(page)).toEqual({ success: false, message: 'busy' })
  expect(await shareToTimeline({ type: 'text', text: 'x' })).toMatchObject({ success: false })
})
