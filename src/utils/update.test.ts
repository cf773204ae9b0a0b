/*
 * Runs `checkUpdateFn` with mocked replies of the back end, the manifest and the device, and
 * observes the alert, the opened URL and the `PAGE_UPDATE_SHOW` event. `check` prepares the
 * replies, runs one update check and reports whether a dialog appeared and whether the callback
 * for an up-to-date app ran. The mocks are shared by all tests, so `check` clears their recorded
 * calls first, and after each test the platform goes back to iOS.
 */
import { Alert, Linking, Platform, type AlertButton } from 'react-native'

import { $on } from '@/base/events'
import * as device from '@/platform/device'
import { plainGet, post } from '@/services/mainRequest'

import { checkUpdateFn, type AppVersionRecord } from './update'

jest.mock('@/i18n/language', () => ({ $t: (key: string) => key, currentLanguage: () => 'en' }))
jest.mock('@/services/mainRequest', () => ({ post: jest.fn(), plainGet: jest.fn() }))
jest.mock('@/platform/device', () => ({ getAppFoundationVersionCode: jest.fn(() => '103') }))

const alert = jest.spyOn(Alert, 'alert').mockImplementation(() => {})
const openURL = jest.spyOn(Linking, 'openURL').mockResolvedValue()
const store = { getState: () => ({ user: { id: 'm1' } }) } as never
const shown = jest.fn()
$on('PAGE_UPDATE_SHOW', shown)

const record = (overrides: AppVersionRecord = {}): AppVersionRecord => ({
  version: '104',
  versionType: '1',
  updateUrl: 'https://a.example/app',
  updateContent: 'New',
  ...overrides,
})

async function check({
  records,
  manifest = { version: 103 },
}: {
  records?: AppVersionRecord[]
  manifest?: object
}) {
  // Clears the recorded calls but keeps the implementations, including the one-time version code
  // that the last test queues before it calls `check`.
  jest.clearAllMocks()
  jest.mocked(post).mockResolvedValue({ success: true, data: records })
  jest.mocked(plainGet).mockResolvedValue(manifest)
  const whenUpToDate = jest.fn()
  await checkUpdateFn(store, whenUpToDate)
  // `PAGE_UPDATE_SHOW` is emitted from a one-second timer, which fake timers would otherwise never
  // fire.
  jest.runAllTimers()
  return { prompted: alert.mock.calls.length > 0, upToDate: whenUpToDate.mock.calls.length > 0 }
}

beforeEach(() => jest.useFakeTimers())
afterEach(() => jest.replaceProperty(Platform, 'OS', 'ios'))

// The installed version is 103. The newest record is chosen before its URL is checked, so 105
// without a URL also hides 104. The ids `m10,m2` contain the text `m1`, which a plain substring
// search would wrongly match.
test.each<[string, AppVersionRecord[], boolean]>([
  ['offers a newer version', [record()], true],
  ['ignores the installed version', [record({ version: 103 })], false],
  [
    'ignores older versions if the newest one has no URL',
    [record(), record({ version: 105, updateUrl: '' })],
    false,
  ],
  ['ignores a version for other members', [record({ userIds: 'm10,m2' })], false],
  ['offers a version for this member', [record({ userIds: 'm2,m1' })], true],
  ['ignores an unknown version type', [record({ versionType: 3 })], false],
])('%s', async (_, records, prompted) => {
  expect(await check({ records })).toEqual({ prompted, upToDate: !prompted })
  // An offered release ends the check before the manifest is requested.
  expect(plainGet).toHaveBeenCalledTimes(prompted ? 0 : 1)
})

test('repeats that a forced update is required if the member cancels', async () => {
  await check({ records: [record({ isForce: true })] })
  const [, message, buttons, options] = alert.mock.calls[0]
  const [cancel, update] = buttons as AlertButton[]
  expect([message, options?.cancelable]).toEqual(['New', false])
  cancel.onPress?.()
  expect(alert).toHaveBeenCalledTimes(2)
  update.onPress?.()
  expect(openURL).toHaveBeenCalledWith('https://a.example/app')
})

const links = { downloadAndroidUrl: 'https://a.example/apk', downloadIosUrl: 'https://a.example/ipa' }

// `version` from the site configuration isn't mocked here, so these cases need it to be at least
// 103 and below 104.
test.each<['ios' | 'android' | 'web', object, string | undefined, string | undefined]>([
  ['android', { version: 104, openlink: 1, ...links }, 'https://a.example/apk', undefined],
  ['ios', { version: 104, openlink: 1, ...links }, 'https://a.example/ipa', undefined],
  ['ios', { version: 104, openlink: 1, downloadAndroidUrl: 'https://a.example/apk' }, undefined, undefined],
  ['web', { version: 104, openlink: 1, ...links }, undefined, undefined],
  ['android', { version: '104', ...links }, undefined, 'https://a.example/apk'],
  ['android', { version: 103, ...links }, undefined, undefined],
])('handles on %s the manifest %j', async (platform, manifest, link, offered) => {
  jest.replaceProperty(Platform, 'OS', platform)
  const { upToDate } = await check({ manifest })
  expect(openURL.mock.calls[0]?.[0]).toBe(link)
  expect(shown.mock.calls[0]?.[0].downloadUrl).toBe(offered)
  expect(upToDate).toBe(!link && !offered)
})

test('ignores app versions on the web, and rejects if the manifest does not load', async () => {
  jest.mocked(device.getAppFoundationVersionCode).mockReturnValueOnce('')
  expect(await check({ records: [record()] })).toEqual({ prompted: false, upToDate: true })
  // Replaces the record of the previous check. The device reports 103 again, so release 104 would
  // be offered and the manifest never requested.
  jest.mocked(post).mockResolvedValue({ success: true })
  jest.mocked(plainGet).mockRejectedValueOnce(new Error('HTTP error! status: 404'))
  await expect(checkUpdateFn(store)).rejects.toThrow('404')
})
