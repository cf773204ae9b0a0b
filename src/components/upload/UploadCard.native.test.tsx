/*
 * Checks that an image picked before a restart of the app reaches the card that asked for it and
 * no other. The picker, the shrinking and the upload are mocked, so the number of upload calls
 * shows which card took the image.
 */
import { NavigationRouteContext } from '@react-navigation/native'
import { act, fireEvent, render, screen } from '@testing-library/react-native'
import { getPendingResultAsync, launchImageLibraryAsync, type ImagePickerAsset } from 'expo-image-picker'
import { Platform } from 'react-native'

import { UploadCard } from './UploadCard'
import { uploadImg } from './uploadImg'

jest.mock('@/i18n/language', () => ({ $t: (key: string) => key }))
jest.mock('expo-media-library', () => ({}))
jest.mock('expo-image-picker', () => ({
  launchImageLibraryAsync: jest.fn(),
  getPendingResultAsync: jest.fn(),
  UIImagePickerPreferredAssetRepresentationMode: {},
}))
jest.mock('@/platform/shrinkPicture', () => ({ shrinkPicture: async () => undefined }))
// Keeps the rest of the module real and replaces only the upload, whose calls are counted.
jest.mock('./uploadImg', () => ({ ...jest.requireActual('./uploadImg'), uploadImg: jest.fn() }))

/**
 * Renders a card inside a route, as both the card's name and the route's params matter here.
 */
async function show(side: 'Front' | 'Back', { refundId = 1, disabled = false } = {}) {
  render(
    <NavigationRouteContext value={{ key: '', name: 'RefundDetail', params: { refundId } }}>
      <UploadCard uploadImg={`idCardBlue${side}`} disabled={disabled} />
    </NavigationRouteContext>,
  )
  // Lets pending promises and effects finish before the test goes on.
  await act(async () => {})
}

test('passes an image to the card that requested it, even if Android has restarted the app meanwhile', async () => {
  const picture = { uri: 'file:///photo.jpg', width: 1, height: 1 } as ImagePickerAsset
  // This promise never settles, as if the app had been stopped while the picker was open.
  jest.mocked(launchImageLibraryAsync).mockReturnValue(new Promise(() => {}))
  await show('Back')
  fireEvent.press(screen.getByRole('button'))
  await act(async () => {})
  screen.unmount()

  // The result is available for one call only, so a wrong card that fetched it would take it from
  // the right one.
  jest.mocked(getPendingResultAsync).mockResolvedValueOnce({ canceled: false, assets: [picture] })
  // These three differ from the requesting card in name, in route params and in being disabled.
  // None of them may upload.
  await show('Front')
  await show('Back', { refundId: 2 })
  await show('Back', { disabled: true })
  expect(uploadImg).not.toHaveBeenCalled()
  await show('Back')
  // Only Android hands over a pending result after a restart; on other platforms nothing is
  // uploaded.
  expect(uploadImg).toHaveBeenCalledTimes(Platform.OS === 'android' ? 1 : 0)
})
