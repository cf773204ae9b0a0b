/*
 * Runs `uploadImg` against a simulated request and form, to check which fields each platform sends
 * and which callback gets the result. `upload` sets how the request ends, clears the recorded
 * fields and returns the URL or the error message.
 */
import { Platform } from 'react-native'

import { mainApi } from '@/services/mainApi'

import { fileUrlTogGetFileName, uploadImg } from './uploadImg'

const isAndroid = Platform.OS === 'android'
const credentials = { accessKeyId: 'id', accessKeySecret: 'secret', securityToken: 'token' }

/** Event with which the simulated request ends, and its HTTP status or error text. */
type End = ['onload', status: number] | ['onerror', errorText: string] | ['ontimeout']
let end: End
let sent: [name: string, value: unknown][]

/**
 * `send` calls the chosen handler at once, which works because `uploadImg` sets its handlers
 * before sending. `status` stays 0 unless the request ends with `onload`.
 */
class Connection {
  status = 0
  responseText = ''
  onload = () => {}
  onerror = () => {}
  ontimeout = () => {}
  open() {}
  setRequestHeader() {}
  send() {
    const [event, detail] = end
    if (event === 'onload') this.status = detail
    if (event === 'onerror') this.responseText = detail
    this[event]()
  }
}
Object.assign(globalThis, {
  XMLHttpRequest: Connection,
  FormData: class {
    append = (name: string, value: unknown) => sent.push([name, value])
  },
})

async function upload(ending: End, file = { uri: 'file:///tmp/a/b.jpg', type: 'image/png' }) {
  end = ending
  sent = []
  jest.spyOn(mainApi, 'getOssToken').mockResolvedValue(credentials as never)
  const [success, failure] = [jest.fn(), jest.fn()]
  await uploadImg(file, success, failure)
  // Holds for every ending: one callback is called, once, and never both.
  expect(success.mock.calls.length + failure.mock.calls.length).toBe(1)
  return {
    url: success.mock.calls[0]?.[0],
    error: failure.mock.calls[0]?.[0].message,
  }
}

test('sends the form fields in the order of the platform, with the file last', async () => {
  const { url } = await upload(['onload', 204])
  expect(fileUrlTogGetFileName(url)).toBe('b.jpg')
  // Android puts the key first and sorts the signed fields by character code, so the capital "O"
  // precedes the small letters.
  expect(sent.map(([name]) => name)).toEqual(
    isAndroid
      ? ['key', 'OSSAccessKeyId', 'policy', 'signature', 'x-oss-security-token', 'file']
      : ['OSSAccessKeyId', 'signature', 'policy', 'x-oss-security-token', 'key', 'file'],
  )
  // Only Android falls back to `type`; iOS looks at `mimeType` alone, which this file lacks.
  expect(sent.at(-1)![1]).toMatchObject({
    uri: 'file:///tmp/a/b.jpg',
    type: isAndroid ? 'image/png' : 'application/octet-stream',
  })
})

test.each<[End, error: string]>([
  [['onload', 201], 'Upload failed with status: 201'],
  [['ontimeout'], 'timeout'],
])('reports an error unless the file was stored: %j', async (ending, error) => {
  expect(await upload(ending)).toEqual({ url: undefined, error })
})
