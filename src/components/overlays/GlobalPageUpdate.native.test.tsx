/*
 * Tests the update dialog together with the real updater: only the native bridge, the file system,
 * the alert and the site's public key are replaced. `accept` offers version 104 and presses the
 * update button, after which the tests look at whether `install` was called or an error was shown.
 * The signatures are made here with a generated key pair, whose public half is put into the site
 * configuration before each test.
 */
import { ed25519 } from '@noble/curves/ed25519.js'
import { act, fireEvent, render, screen } from '@testing-library/react-native'
import { DeviceEventEmitter } from 'react-native'

import { initLanguage } from '@/i18n/language'
import { registerBridge } from '@/platform/bridges'
import { showAlert } from '@/utils/messages'
import { hidePageUpdate, showPageUpdate } from '@/utils/update'

import { GlobalPageUpdate } from './GlobalPageUpdate'

/**
 * Jest moves `jest.mock` calls to the top of the file and lets their factories refer to outer
 * variables only if the names start with `mock`.
 */
const mockPackage = new Uint8Array([1, 2, 3])
/**
 * The fixed seed gives the same key pair in every run.
 */
const { secretKey, publicKey } = ed25519.keygen(new Uint8Array(32).fill(7))
const base64 = (bytes: Uint8Array) => Buffer.from(bytes).toString('base64')
/**
 * The signed message is the version, a line break and then the bytes of the package, so a
 * signature is valid for one version of one package only.
 */
const signedAs = (version: string) =>
  base64(ed25519.sign(new Uint8Array([...Buffer.from(`${version}\n`), ...mockPackage]), secretKey))
const signature = signedAs('104')

jest.mock('@/utils/messages', () => ({ showAlert: jest.fn() }))
jest.mock('expo-file-system', () => ({
  File: class {
    bytes
    constructor(uri: string) {
      this.bytes = async () => (uri === 'file:///data/package' ? mockPackage : null)
    }
  },
}))
jest.mock('@/config/site', () => ({ ...jest.requireActual('@/config/site'), updatePublicKey: '' }))
const site = jest.requireMock('@/config/site')

const install = jest.fn().mockResolvedValue(undefined)
const download = jest.fn(async () => '/data/package')
const events = { addListener() {}, removeListeners() {} }

beforeAll(() => initLanguage('en'))
beforeEach(() => {
  // Clears the recorded calls but keeps the implementations, so `install` and `download` still
  // resolve.
  jest.clearAllMocks()
  site.updatePublicKey = base64(publicKey)
  registerBridge('BundleUpdater', { download, install, ...events })
})

/**
 * Waits 50 ms of real time inside `act`, so that the asynchronous steps of the update and their
 * state changes can finish.
 */
const check = () => act(async () => new Promise((resolve) => setTimeout(resolve, 50)))

async function accept(url: string, signed?: string) {
  render(<GlobalPageUpdate />)
  await act(async () => showPageUpdate(url, 104, '', signed))
  await act(async () => fireEvent.press(screen.getByText('Update Now')))
  await check()
}

test('installs an update signed by the tenant and shows its progress', async () => {
  let arrive = (_: string) => {}
  // Holds the first download open until `arrive` is called, as progress can be shown only while it
  // runs.
  download.mockReturnValueOnce(new Promise((resolve) => (arrive = resolve)))
  await accept('https://files.example/104.zip', signature)
  for (const [received, shown] of [
    ['512', '25% (512 / 2048)'],
    ['1024', '50% (1024 / 2048)'],
  ]) {
    // The numbers are sent as strings, and the dialog must still calculate with them: 512 of 2048
    // is 25%.
    act(() => DeviceEventEmitter.emit('onBundleProgress', { received, total: '2048' }))
    screen.getByText(shown)
  }
  arrive('/data/package')
  await check()
  expect(install).toHaveBeenCalledWith('/data/package', '104', { restartAfterInstall: true })
  expect(screen.queryByText('New Version Available')).toBeNull()
})

// The case with the old version has a genuine signature, but for 103, while `accept` offers the
// package as 104.
test.each([
  ['unsigned', 'https://files.example/104.zip', undefined],
  ['signed by somebody else', 'https://files.example/104.zip', base64(new Uint8Array(64))],
  ['an old version under a higher number', 'https://files.example/104.zip', signedAs('103')],
  ['sent unencrypted', 'http://files.example/104.zip', signature],
])('rejects an update that is %s, and shows an error', async (_, url, signed) => {
  await accept(url, signed)
  expect(install).not.toHaveBeenCalled()
  expect(showAlert).toHaveBeenCalledWith('Update failed')
})

test('installs nothing without a public key or an updater', async () => {
  site.updatePublicKey = ''
  await accept('https://files.example/104.zip', signature)
  // Registers the bridge without an implementation, so the second attempt finds no updater.
  registerBridge('BundleUpdater')
  await accept('https://files.example/104.zip', signature)
  expect(install).not.toHaveBeenCalled()
  // One alert for each of the two attempts.
  expect(showAlert).toHaveBeenCalledTimes(2)
  await act(async () => hidePageUpdate())
})
