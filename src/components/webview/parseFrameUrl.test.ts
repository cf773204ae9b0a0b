import { parseFrameUrl } from './parseFrameUrl'

test.each([
  ['https://shop.test/a?b=1', 'https://shop.test/a?b=1'],
  ['/apph5/terms', 'https://app.test/apph5/terms'],
  ['javascript:alert(1)', undefined],
  [' \u0001java\nscript:alert(1)', undefined],
  ['data:text/html,<script>alert(1)</script>', undefined],
  ['blob:https://app.test/1', undefined],
  ['https://', undefined],
  [' ', undefined],
])('a frame with the URL %j opens %s', (url, opened) => {
  jest.spyOn(console, 'warn').mockImplementation(() => {})
  expect(parseFrameUrl(url, 'https://app.test/apph5/')).toBe(opened)
})
