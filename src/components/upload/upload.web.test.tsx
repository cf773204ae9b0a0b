/*
 * Renders the upload fields into a real DOM and sends their files to a local test backend, so the
 * form, its signature and the handling of the response are checked from end to end. Only the
 * picker, the translations and the credentials are simulated. The backend has to start before the
 * cards load, because its address becomes their upload URL. The tests find buttons by their
 * labels, press them and wait with `until` for what the upload reports.
 */
import { createHmac } from 'node:crypto'
import { act, useState, type ComponentType } from 'react'
import { createRoot } from 'react-dom/client'

import { $on } from '@/base/events'
import { startTestBackend, type TestBackend } from '@/services/testBackend'

/**
 * Type imports are erased, so they don't load the cards before `beforeAll` has set the upload URL.
 */
type Cards = typeof import('./CosCropUpload') & typeof import('./CosUpload') & typeof import('./UploadCard')

jest.mock('@/i18n/language', () => ({ $t: (key: string) => key }))
/**
 * The part after the comma is decoded again when the file is created, so the form must end with
 * the text "a photo".
 */
const mockPick = jest.fn(async () => ({ uri: `data:image/png;base64,${btoa('a photo')}` }))
jest.mock('@/platform/pictures', () => ({
  takeLostPicture: async () => null,
  pickPicture: () => mockPick(),
}))
Object.assign(globalThis, { IS_REACT_ACT_ENVIRONMENT: true })

const credentials = { accessKeyId: 'id', accessKeySecret: 'secret', securityToken: 'token' }
/**
 * The backend has another origin than the page: without this header the request would end in
 * `onerror`, whatever the status.
 */
const readable = { 'Access-Control-Allow-Origin': '*' }
let backend: TestBackend
let cards: Cards

beforeAll(async () => {
  backend = await startTestBackend()
  process.env.EXPO_PUBLIC_UPLOAD_URL = backend.url
  // The upload URL is read when these modules load.
  const { mainApi } = jest.requireActual<typeof import('@/services/mainApi')>('@/services/mainApi')
  jest.spyOn(mainApi, 'getOssToken').mockResolvedValue(credentials as never)
  cards = {
    ...jest.requireActual('./CosCropUpload'),
    ...jest.requireActual('./CosUpload'),
    ...jest.requireActual('./UploadCard'),
  }
})
afterAll(() => backend.stop())

const all = (selector: string) => Array.from(document.querySelectorAll<HTMLElement>(selector))
const pictures = () => all('img').map((picture) => picture.getAttribute('src'))
const addBoxes = () => all('[aria-label="common.add text.image"]')
const press = (element: HTMLElement) => act(async () => element.click())

/**
 * Gives up after 200 turns of 20 ms, about 4 seconds, and then fails at the last line instead of
 * waiting forever.
 */
async function until(happened: () => boolean) {
  for (let turn = 0; turn < 200 && !happened(); turn++) {
    await act(() => new Promise((resolve) => setTimeout(resolve, 20)))
  }
  expect(happened()).toBe(true)
}

function show(View: ComponentType) {
  document.body.replaceChildren()
  const root = createRoot(document.body.appendChild(document.createElement('div')))
  act(() => root.render(<View />))
}

/** Returns the fields of a form upload in their order. */
const readForm = (body: string) =>
  Array.from(body.matchAll(/name="([^"]+)"[^]*?\r\n\r\n([^]*?)\r\n--/g), ([, name, value]) => [name, value])

test("uploads an image under a unique name, and doesn't show it again after its removal", async () => {
  const reports: unknown[] = []
  const progress: number[] = []
  function AvatarForm() {
    const [, redraw] = useState(0)
    return (
      <cards.CosCropUpload
        selectNum={2}
        initImgList={['https://img.test/old.jpg']}
        onImageChange={(keys) => reports.push(keys)}
        onImageUrlsChange={(urls) => {
          reports.push(urls)
          // Renders the form again, which passes a new `initImgList` array with the same URL. The
          // removed image must not come back through it.
          redraw(reports.length)
        }}
        onUploadProgress={(share) => progress.push(share)}
      />
    )
  }
  show(AvatarForm)
  backend.reply('/', { status: 204, headers: readable, body: '' })
  await press(addBoxes()[0])
  await until(() => reports.length === 2)

  const form = readForm(backend.calls.at(-1)!.body)
  const { key, policy, signature } = Object.fromEntries(form)
  expect(form.map(([name]) => name)).toEqual([
    'OSSAccessKeyId',
    'signature',
    'policy',
    'x-oss-security-token',
    'key',
    'file',
  ])
  expect(form.at(-1)![1]).toBe('a photo')
  expect(key).toMatch(/^imgs\/\d{4}\/\d\d-\d\d\/image_\d{13}_[0-9a-z]+\.jpg$/)
  // Computed with Node's own HMAC over the encoded policy, independently of the library that
  // `uploadImg` uses.
  expect(signature).toBe(createHmac('sha1', 'secret').update(policy).digest('base64'))
  const { expiration, conditions } = JSON.parse(atob(policy))
  expect(conditions).toEqual([['content-length-range', 0, 1073741824]])
  // The policy is valid for 3,600,000 ms, so this leaves 100 seconds for the test itself.
  expect(Date.parse(expiration) - Date.now()).toBeGreaterThan(3_500_000)

  const url = `${backend.url}/${key}`
  expect(reports).toEqual([
    ['old.jpg', key.split('/').at(-1)],
    ['https://img.test/old.jpg', url],
  ])
  expect(addBoxes()).toHaveLength(0)
  await press(all('[aria-label="actions.delete"]')[0])
  expect(pictures()).toEqual([url])
  expect(addBoxes()).toHaveLength(1)
  // The bar moves by a timer of 100 ms per step and not by the upload, so its nine steps can end
  // well after the reports.
  await until(() => progress.length === 9)
  expect(progress).toEqual([0.1, 0.2, 0.3, 0.4, 0.5, 0.6, 0.7, 0.8, 0.9])
})

test('shows an error for an invalid file or a failed upload, and keeps the other images', async () => {
  const alerts: unknown[] = []
  const stop = $on('PAGE_ALERT_SHOW', (alert) => alerts.push([alert?.title, alert?.message]))
  const report = jest.fn()
  const onUploading = jest.fn()
  show(() => (
    <cards.UploadCard
      selectNum={2}
      initImgList={['https://img.test/old.jpg']}
      onImageChange={report}
      onUploading={onUploading}
    />
  ))
  backend.reply('/', { status: 200, headers: readable })
  // The first press fails in the picker, before an upload starts. The second one reaches the
  // backend and fails because only status 204 counts as stored. `onUploading` therefore gets
  // `false` at the start and just one pair of `true` and `false`.
  mockPick.mockRejectedValueOnce(new Error('The source image could not be decoded'))
  for (const count of [1, 2]) {
    await press(addBoxes()[0])
    await until(() => alerts.length === count)
  }
  stop()
  expect(alerts).toEqual(Array(2).fill(['common.tip', 'messages.uploadFailed']))
  expect(pictures()).toEqual(['https://img.test/old.jpg'])
  expect(addBoxes()).toHaveLength(1)
  expect(report).not.toHaveBeenCalled()
  // Forms disable their button after `onUploading(true)`.
  expect(onUploading.mock.calls).toEqual([[false], [true], [false]])
})

test('previews the images of a card without its videos, and an empty list clears the card', async () => {
  // `toItem` compares the ending with ".mp4" in lower case, so `c.MP4` counts as an image and
  // `a.mp4` as a video.
  const [video, first, second] = ['a.mp4', 'b.jpg', 'c.MP4'].map((name) => `https://img.test/${name}`)
  let giveList = (_: string[]) => {}
  show(function Evidence() {
    const [list, setList] = useState([video, first, second])
    giveList = setList
    return <cards.UploadCard selectNum={9} maxFileNameLength={1} initImgList={list} />
  })
  const previewed = jest.fn()
  const stop = $on('PREVIEW_IMAGES', previewed)
  expect(addBoxes()).toHaveLength(0)
  // Presses the second image, which is third in the list: the expected index 1 counts without the
  // video.
  await press(all('[aria-label="text.image"]')[1])
  stop()
  expect(previewed).toHaveBeenCalledWith({ images: [first, second], initialIndex: 1 })
  act(() => giveList([]))
  expect(pictures()).toEqual([])
  expect(addBoxes()).toHaveLength(1)
})
