/*
 * Checks which text `replaceLocaleText` picks for a back-end text, a shop's texts and a language.
 */
import { initLanguage } from '@/i18n/language'

import { replaceLocaleText } from './localeText'

jest.mock('@/store/store', () => ({}))
beforeAll(() => initLanguage('zh-TW'))

const shopWith = (localeTextMap?: object) =>
  ({ offiaccountFollowData: { otherJson: { localeTextMap } } }) as object
const shop = shopWith({ 'zh-Hant': { 海快: '海運快線', 關閉: '結束' }, en: { 海快: 'Sea express' } })

// For zh-TW, `关闭` has no entry, so it is converted to `關閉`, whose entry gives `結束`. The aliases of
// `zh_TW` don't lead to `zh-Hant`, so there `關閉` stays.
test.each([
  ['海快', 'zh-TW', '海運快線'],
  ['海快', 'en', 'Sea express'],
  ['海快', 'zh-CN', '海快'],
  ['关闭', 'zh_TW', '關閉'],
  ['关闭', 'zh-TW', '結束'],
  ['购车', 'zh-Hant', '購車'],
  ['constructor', 'en', 'constructor'],
  ['', 'en', ''],
  [undefined, 'en', ''],
])('translates %s in %s to %s', (text, language, expected) =>
  expect(replaceLocaleText(text, shop, language)).toBe(expected),
)

test('converts only the script if the shop has no texts of its own', () => {
  expect(replaceLocaleText('购车', {}, 'en')).toBe('购车')
  expect(replaceLocaleText('购车', shopWith(), 'zh-TW')).toBe('購車')
})
