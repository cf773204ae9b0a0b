/*
 * Checks that `openDocument` writes the PDF as Base64 and then hands it to the share sheet on iOS
 * or to a view intent on Android. The mocks serve both platforms, and the expectation that follows
 * the write depends on `Platform.OS`.
 */
import { requireOptionalNativeModule } from 'expo'
import { Platform, Share } from 'react-native'

import { openDocument } from './openDocument'

/**
 * Jest moves `jest.mock` above the imports and lets its factory use outer variables only if their
 * names begin with "mock".
 */
const mockWritten: unknown[][] = []
jest.mock('expo', () => ({ requireOptionalNativeModule: jest.fn() }))
jest.mock('expo-file-system', () => ({
  Paths: { cache: 'cache' },
  File: class {
    uri: string
    contentUri: string
    constructor(folder: string, name: string) {
      this.uri = `file://${folder}/${name}`
      this.contentUri = `content://${folder}/${name}`
    }
    create() {}
    async write(...args: unknown[]) {
      // Delays the record by a timer, so the list would still be empty if `openDocument` did not
      // await the write.
      await new Promise((resolve) => setTimeout(resolve))
      mockWritten.push(args)
    }
  },
}))

test('opens a PDF in another app, and returns false if there is none', async () => {
  jest.spyOn(console, 'warn').mockReturnValue()
  const startActivity = jest.fn().mockResolvedValue({})
  jest.mocked(requireOptionalNativeModule).mockReturnValueOnce({ startActivity })
  const share = jest
    .spyOn(Share, 'share')
    .mockResolvedValueOnce({ action: 'sharedAction', activityType: undefined })
  expect(await openDocument('JVBERi0=', 'invoice-1.pdf')).toBe(true)
  expect(mockWritten).toEqual([['JVBERi0=', { encoding: 'base64' }]])
  if (Platform.OS === 'ios') expect(share).toHaveBeenCalledWith({ url: 'file://cache/invoice-1.pdf' })
  else {
    const file = { data: 'content://cache/invoice-1.pdf', type: 'application/pdf', flags: 1 }
    expect(startActivity).toHaveBeenCalledWith('android.intent.action.VIEW', file)
  }

  // The second call fails through the rejected share on iOS, and through the absent launcher
  // module on Android.
  share.mockRejectedValueOnce(new Error('no app'))
  jest.mocked(requireOptionalNativeModule).mockReturnValueOnce(null)
  expect(await openDocument('JVBERi0=', 'invoice-1.pdf')).toBe(false)
})
