/*
 * Checks the language chosen from a device's tag.
 */
import { currentLanguage, initLanguage } from './language'

// The script outranks the region: `zh-Hans-TW` contains no `Hant` and doesn't start with `zh-TW`.
test.each([
  ['en-US', 'en'],
  ['ja-JP', 'ja'],
  ['zh-Hant-TW', 'zh-TW'],
  ['zh-HK', 'zh-TW'],
  ['zh-Hans-TW', 'zh-CN'],
  ['fr-FR', 'zh-CN'],
])('on a device in %s, the first start is in %s', async (tag, code) => {
  await initLanguage(tag)
  expect(currentLanguage()).toBe(code)
})
