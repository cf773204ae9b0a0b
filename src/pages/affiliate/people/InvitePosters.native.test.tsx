/*
 * Tests the sharing flows of `InvitePosters` with its real poster saver and share bar. Saving to
 * the album and showing messages are mocked, and the tests spy on `Linking` and `Share`. A save
 * waits for the load event of its poster image, so the saving tests press a button first and then
 * fire that event by hand.
 */
import { fireEvent, render, screen, waitFor } from '@testing-library/react-native'
import { act } from 'react'
import { Image, Linking, Share } from 'react-native'

import { savePicToAlbum } from '@/components/upload/savePicToAlbum'
import { initLanguage } from '@/i18n/language'
import { showAlert, showToast } from '@/utils/messages'

import { InvitePosters } from './InvitePosters'

jest.mock('@/components/upload/savePicToAlbum', () => ({ savePicToAlbum: jest.fn() }))
jest.mock('@/utils/messages', () => ({ showAlert: jest.fn(), showToast: jest.fn() }))

beforeAll(() => initLanguage('en'))
// Clears the recorded calls, not the implementations, so a spy set up in one test stays in place
// for the next.
beforeEach(() => jest.clearAllMocks())

const loaded = { loading: false, failed: false, reload: async () => {} }
const link = 'https://site/page?inviteCode=A1'

const open = () =>
  render(
    <InvitePosters
      title="Invite"
      posters={{ ...loaded, data: { dataList: [{ status: 1, shareData: 'https://site/poster.png' }] } }}
      member={loaded}
      code={{ link, hasCode: true, caption: 'ID:A1' }}
      text={`Come ${link}`}
      description=""
      savedText="Saved"
      lineText="Open Line"
      lineButton="Go"
    />,
  )
/** Simulates the load event of the poster that is rendered for saving. */
const fireImageEvent = async (event: 'load' | 'error') => {
  // The pager shows the same picture as the saver. The saver is rendered last in the screen, so
  // the last match is the copy that it is waiting for.
  const rendered = await waitFor(() => {
    const found = screen
      .UNSAFE_getAllByType(Image)
      .filter(({ props }) => props.source?.uri === 'https://site/poster.png')
    expect(found.length).toBeGreaterThan(0)
    return found.at(-1)!
  })
  await act(async () => fireEvent(rendered, event, { nativeEvent: { source: { width: 1, height: 1 } } }))
}

test('opens LINE after the poster is saved, but not if saving fails', async () => {
  const opened = jest.spyOn(Linking, 'openURL').mockResolvedValue()
  // One result for each press: the first save fails, the second succeeds.
  jest.mocked(savePicToAlbum).mockResolvedValueOnce(false).mockResolvedValueOnce(true)
  open()
  fireEvent.press(screen.getByText('Line'))
  await fireImageEvent('load')
  await waitFor(() => expect(savePicToAlbum).toHaveBeenCalledTimes(1))
  expect(showAlert).not.toHaveBeenCalled()

  // Wait, so that the next press is no double tap.
  await act(() => new Promise<void>((resolve) => setTimeout(resolve, 400)))
  fireEvent.press(screen.getByText('Line'))
  await fireImageEvent('load')
  await waitFor(() => expect(showAlert).toHaveBeenCalledWith('System Notice', 'Open Line', expect.anything()))
  // The mocked alert has no buttons to press, so call the handler of the first button in its third
  // argument.
  jest.mocked(showAlert).mock.calls[0][2]![0].onPress!()
  expect(opened).toHaveBeenCalledWith(expect.stringMatching(/\/R\/nv\/chat$/))
})

test('does not save a poster whose image failed to load', async () => {
  open()
  fireEvent.press(screen.getByText('download'))
  await fireImageEvent('error')
  // The saver reports the failure itself and returns before it captures the view.
  await waitFor(() => expect(showAlert).toHaveBeenCalledWith('Save failed'))
  expect(savePicToAlbum).not.toHaveBeenCalled()
  expect(showToast).not.toHaveBeenCalled()
})

test("passes the invitation and its link to the system's share sheet", () => {
  const shared = jest
    .spyOn(Share, 'share')
    .mockResolvedValue({ action: 'sharedAction', activityType: undefined })
  open()
  fireEvent.press(screen.getByText('Other'))
  expect(shared).toHaveBeenCalledWith({ message: `Come ${link}`, url: link, title: 'Invite' })
})
