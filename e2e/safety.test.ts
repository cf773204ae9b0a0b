/*
 * Tests two limits on what browsers do with the web app's content: uploaded files may be shown but
 * not run, and just two other origins may put the app in a frame. `upload` stores a file with a
 * chosen content type, and the first test then loads it as a script or an image.
 */
import assert from 'node:assert/strict'
import { createHmac } from 'node:crypto'
import http from 'node:http'
import type { AddressInfo } from 'node:net'
import { test } from 'node:test'

import { visit } from './browser'

/** Uploads a file with any content type, as every member can. */
async function upload(url: string, key: string, content: string, type: string) {
  const response = await fetch(`${url}/api/mall/frontserver/basic/aliyun/getToken`)
  const { accessKeyId, accessKeySecret, securityToken } = await response.json()
  const policy = btoa(JSON.stringify({ expiration: '2999-01-01', conditions: [] }))
  const form = new FormData()
  form.append('OSSAccessKeyId', accessKeyId)
  form.append('x-oss-security-token', securityToken)
  form.append('policy', policy)
  // The signature covers the Base64 text of the policy, not the JSON, so both fields must use the
  // same string.
  form.append('signature', createHmac('sha1', accessKeySecret).update(policy).digest('base64'))
  form.append('key', key)
  // The file comes last, because object storage ignores the form fields that follow it.
  form.append('file', new Blob([content], { type }))
  assert.equal((await fetch(`${url}/storage/`, { method: 'POST', body: form })).status, 204)
  return `${url}/storage/${key}`
}

test('an uploaded file never runs as a script of the web app, but images are shown', async () => {
  const { page, url, open } = await visit()
  await open()
  const load = (tag: 'script' | 'img', src: string) =>
    page.evaluate(
      ([tag, src]) =>
        new Promise((resolve) => {
          const element = Object.assign(document.createElement(tag) as HTMLImageElement, { src })
          // Both outcomes resolve the promise, so a refused file gives a result to compare instead
          // of an exception.
          element.onload = () => resolve('loaded')
          element.onerror = () => resolve('refused')
          document.body.append(element)
        }),
      [tag, src],
    )
  // If the content type lists several types, browsers use the last one.
  for (const type of ['text/javascript', 'image/png, text/javascript']) {
    const script = await upload(url, 'imgs/a.js', 'document.title = "broken into"', type)
    assert.equal(await load('script', script), 'refused', type)
  }
  const drawing = '<svg xmlns="http://www.w3.org/2000/svg" width="9" height="9"/>'
  assert.equal(await load('img', await upload(url, 'imgs/a.svg', drawing, 'image/svg+xml')), 'loaded')
})

test('only the host app and the page designer can embed the web app', async () => {
  const { page, url } = await visit()
  const frame = `<iframe src="${url}/apph5/"></iframe>`
  const site = http.createServer((_, response) => response.setHeader('Content-Type', 'text/html').end(frame))
  // Port 0 lets the system pick a free one. The origins can't be put together before that, so the
  // environment is set after the visit has begun.
  await new Promise<void>((ready) => site.listen(0, ready))
  const originOf = (name: string) => `http://${name}.localhost:${(site.address() as AddressInfo).port}`
  process.env.EXPO_PUBLIC_FRAME_HOST_ORIGIN = originOf('host')
  process.env.EXPO_PUBLIC_DESIGNER_ORIGIN = originOf('designer')

  const shown: boolean[] = []
  for (const name of ['host', 'designer', 'elsewhere']) {
    await page.goto(originOf(name))
    // Frame 0 is the page itself and frame 1 the embedded app, whose URL isn't the app's when the
    // browser refuses to show it.
    shown.push(page.frames()[1].url().startsWith(url))
  }
  assert.deepEqual(shown, [true, true, false])
  site.close()
})
