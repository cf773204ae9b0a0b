/*
 * Checks on Android and iOS how saving a view to the album and opening the camera react to
 * permissions and failures. The Expo modules, the view capture and the alerts are simulated, and
 * the code between them runs as it is. A test sets a permission state, then looks at the alert
 * titles, the saved URIs or the calls of the simulated functions. `Platform.OS` decides which
 * permission tests exist in a run.
 */
import {
  getCameraPermissionsAsync,
  launchCameraAsync,
  requestCameraPermissionsAsync,
  type PermissionResponse,
} from 'expo-image-picker'
import { getPermissionsAsync, requestPermissionsAsync } from 'expo-media-library'
import { PermissionsAndroid, Platform, type ViewInstance } from 'react-native'
import { captureRef } from 'react-native-view-shot'

import { showAlert } from '@/utils/messages'

import { pickNativeImage } from './pickImage'
import { savePicToAlbum } from './savePicToAlbum'

jest.mock('@/i18n/language', () => ({ $t: (key: string) => key }))
jest.mock('@/utils/messages', () => ({ showAlert: jest.fn() }))
jest.mock('react-native-view-shot', () => ({ captureRef: jest.fn(async () => 'file:///cache/capture.png') }))
const mockAlbum: string[] = []
jest.mock('expo-media-library', () => ({
  getPermissionsAsync: jest.fn(async () => ({ granted: false, canAskAgain: true })),
  requestPermissionsAsync: jest.fn(),
  Asset: { create: async (uri: string) => void mockAlbum.push(uri) },
}))
jest.mock('expo-image-picker', () => ({
  getCameraPermissionsAsync: jest.fn(),
  requestCameraPermissionsAsync: jest.fn(),
  launchCameraAsync: jest.fn(async () => ({ assets: null })),
  UIImagePickerPreferredAssetRepresentationMode: {},
}))
// Keeps only a URI: `rename` replaces the part after the last "/", so `capture.png` becomes the
// `account_info_` name that the first test expects.
jest.mock('expo-file-system', () => ({
  File: class {
    uri: string
    constructor(uri: string) {
      this.uri = uri
    }
    rename(name: string) {
      this.uri = this.uri.replace(/[^/]+$/, name)
    }
    delete() {}
  },
}))

const isAndroid = Platform.OS === 'android'
const alerts = () => jest.mocked(showAlert).mock.calls.map(([title]) => title)
const view = { current: {} as ViewInstance }
const denied = {
  status: 'denied',
  granted: false,
  canAskAgain: false,
  expires: 'never',
} as PermissionResponse

beforeEach(() => {
  mockAlbum.length = 0
  // Also removes the implementation that the first test installs, which would throw in later tests
  // that show an alert while the album is empty.
  jest.mocked(showAlert).mockReset()
})

test('reports success only after the view has been saved, and shows an error if that fails', async () => {
  jest.spyOn(PermissionsAndroid, 'check').mockResolvedValue(true)
  // The check runs inside the alert, so a success message before the save would make
  // `savePicToAlbum` reject. The later failure alert passes it too, because the first image is
  // still in the album.
  jest.mocked(showAlert).mockImplementation(() => expect(mockAlbum).toHaveLength(1))
  expect(await savePicToAlbum(view)).toBe(true)
  expect(mockAlbum[0]).toMatch(/^file:\/\/\/cache\/account_info_\d{13}\.png$/)
  expect(requestPermissionsAsync).toHaveBeenCalledTimes(isAndroid ? 0 : 1)

  jest.mocked(captureRef).mockRejectedValueOnce(new Error('no memory'))
  expect(await savePicToAlbum(view)).toBe(false)
  expect(alerts()).toEqual(['native.save.success', 'native.save.failed'])
})

if (isAndroid) {
  test('older Android versions ask for permission; once it is blocked, the member is led to the settings', async () => {
    // 29 is just below level 30, from which on `savePicToAlbum` requests no permission; 34 further
    // down is above it.
    const level = jest.spyOn(Platform, 'Version', 'get').mockReturnValue(29)
    jest.spyOn(PermissionsAndroid, 'check').mockResolvedValue(false)
    const request = jest.spyOn(PermissionsAndroid, 'request').mockResolvedValue('never_ask_again')
    // `beforeEach` resets only `showAlert`, so the captures of the first test are cleared here.
    jest.mocked(captureRef).mockClear()
    expect(await savePicToAlbum(view)).toBe(false)
    expect(request.mock.lastCall![0]).toBe('android.permission.WRITE_EXTERNAL_STORAGE')
    expect(alerts()).toEqual(['native.storagePermission.title', 'native.storagePermission.requiredMessage'])
    expect(captureRef).not.toHaveBeenCalled()

    level.mockReturnValue(34)
    request.mockClear()
    expect(await savePicToAlbum(view)).toBe(true)
    expect(request).not.toHaveBeenCalled()
  })
}

if (!isAndroid) {
  test('iPhones: once the member has denied access to the album, they are led to the settings', async () => {
    jest.mocked(getPermissionsAsync).mockResolvedValueOnce(denied)
    expect(await savePicToAlbum(view)).toBe(false)
    expect(alerts()).toEqual(['native.storagePermission.title', 'native.storagePermission.requiredMessage'])
  })
}

test.each([
  ['opens', { granted: true, canAskAgain: false }, [], 1],
  [
    'leads to the settings after an earlier refusal',
    { granted: false, canAskAgain: false },
    ['native.cameraPermission.title'],
    0,
  ],
  ['does nothing right after a refusal', { granted: false, canAskAgain: true }, [], 0],
])('the camera %s', async (_, { granted, canAskAgain }, expected, opened) => {
  jest.mocked(launchCameraAsync).mockClear()
  // The state before the request tells an earlier refusal from a new one. In the last row the
  // request also ends with `canAskAgain: false`, but it was true before, so no settings alert is
  // expected.
  jest.mocked(getCameraPermissionsAsync).mockResolvedValue({ ...denied, canAskAgain })
  jest.mocked(requestCameraPermissionsAsync).mockResolvedValue({ ...denied, granted })
  await pickNativeImage('camera')
  expect(alerts()).toEqual(expected)
  expect(launchCameraAsync).toHaveBeenCalledTimes(opened)
})
