import { traditionalized } from '../src/base/chineseScript'
import type { Language } from '../src/i18n/language'
import type { Call } from './backend'

// English and Japanese translations of the seed data. Other texts are returned as "[en] …", so that tests can see that
// they went through the translation service.
const translations: Record<string, [string, string]> = {
  普货: ['General cargo', '一般貨物'],
  特货: ['Sensitive cargo', '特殊貨物'],
  空运: ['Air freight', '航空便'],
  海运: ['Sea freight', '船便'],
  海快: ['Sea express', '船便エクスプレス'],
  广州仓: ['Guangzhou', '広州倉庫'],
  深圳仓: ['Shenzhen', '深圳倉庫'],
  义乌仓: ['Yiwu', '義烏倉庫'],
}

/** Adds the translations of a feature. */
export const addVocabulary = (words: Record<string, [string, string]>) =>
  void Object.assign(translations, words)

/** Words that differ in Taiwan. Both columns are in traditional characters. */
const taiwanese: Record<string, string> = {
  充值: '儲值',
  提現: '提領',
  轉賬: '轉帳',
  到賬: '入帳',
  入賬: '入帳',
  賬號: '帳號',
  代付支付: '代購付款',
  待支付: '待付款',
  已支付: '已付款',
  餘額支付: '餘額付款',
  訂單支付: '訂單付款',
  支付金額: '付款金額',
  支付成功: '付款成功',
  不能支付: '不能付款',
  支付方式: '付款方式',
  發貨: '出貨',
  注冊: '註冊',
  登錄: '登入',
  用戶: '會員',
  郵箱: '電子信箱',
  短信: '簡訊',
  身份證: '身分證',
  自提: '自取',
  稱重: '秤重',
  抵扣: '折抵',
  記錄: '紀錄',
  線路: '路線',
  信息: '資訊',
  鏈接: '連結',
  提交: '送出',
  保存: '儲存',
  創建: '建立',
  重置: '重設',
  當前: '目前',
  刷新: '重新整理',
  搜索: '搜尋',
  社交媒體: '社群媒體',
  不支持: '不支援',
  聯系: '聯絡',
  這里: '這裡',
  周一至周六: '週一至週六',
  印度尼西亞: '印尼',
  日元: '日圓',
  數碼: '數位',
  塑料: '塑膠',
  臺燈: '檯燈',
  折疊: '摺疊',
  寬松: '寬鬆',
  雙肩包: '後背包',
  文件夾: '資料夾',
  魚竿: '釣竿',
  空氣炸鍋: '氣炸鍋',
}
const taiwaneseWords = new RegExp(Object.keys(taiwanese).join('|'), 'g')

/** Converts a text to traditional characters and to the words used in Taiwan. */
export const toTaiwanese = (text: string) =>
  traditionalized(text)
    .replace(/[“”]/g, (quote) => (quote === '“' ? '「' : '」'))
    // In Taiwan, 后 is written 後 where it means "after". 后里 is a place.
    .replace(/后(?!里)/g, '後')
    .replace(taiwaneseWords, (word) => taiwanese[word])

const names = new Set<string>()

/** Adds names that the shop stores in all languages: the main back end sends them translated. */
export function addNames(words: Record<string, [string, string]>) {
  addVocabulary(words)
  for (const name of Object.keys(words)) names.add(name)
}

/**
 * Returns a replacer for `JSON.stringify` that translates the names added by `addNames`. `locale` is en, jp, cht or zh.
 */
export function createNameTranslator(locale: string) {
  const replacer = (key: string, value: unknown): unknown => {
    // `sourceText` stays in Chinese: clients find a translation by it.
    if (typeof value !== 'string' || key === 'sourceText') return value
    if (names.has(value)) return translateFor({ headers: { locale } }, value)
    // Some records contain other records as JSON strings.
    return /^\{".*\}$/.test(value) ? JSON.stringify(JSON.parse(value), replacer) : value
  }
  return replacer
}

/** The translations that every client loads at startup. */
export const systemEntries = (target: string) =>
  Object.keys(translations).map((sourceText) => ({ sourceText, transferText: translate(sourceText, target) }))

export function translate(text: string, target: string): string {
  if (target === 'zh-tw') return toTaiwanese(text)
  const wordFor = (word: string) =>
    Object.hasOwn(translations, word) ? translations[word][target === 'ja' ? 1 : 0] : undefined
  // The goods of a parcel are one comma-separated string.
  const names = text.split(',').map(wordFor)
  if (!wordFor(text) && names.every(Boolean)) return names.join(', ')
  // The address of an order ends with the member's code.
  const [, place = '', code] = /^(.+)(-\(\w+\))$/.exec(text) ?? []
  if (!wordFor(text) && wordFor(place)) return wordFor(place) + code
  // Japanese is partly written in Chinese characters: don't translate a translation.
  const needsTranslation =
    /\p{Script=Han}/u.test(text) &&
    !/[ぁ-ヿ]/.test(text) &&
    !Object.values(translations).some((words) => words.includes(text))
  return wordFor(text) ?? (needsTranslation ? `[${target}] ${text}` : text)
}

/** The `locale` header of each language that the back ends translate into. */
export const locales: Record<Lowercase<Exclude<Language, 'zh-CN'>>, string> & Record<string, string> = {
  en: 'en',
  ja: 'jp',
  'zh-tw': 'cht',
}
const languages = Object.fromEntries(Object.entries(locales).map(([language, locale]) => [locale, language]))

/** Translates a text that the back end sends in the client's language. */
export function translateFor({ headers }: Pick<Call, 'headers'>, text: string): string {
  const language: string | undefined = languages[String(headers.locale)]
  return language && text ? translate(text, language) : text
}

/** Translates names of the seed data, also comma-separated ones. Texts written by members stay as they are. */
export function translateName(call: Pick<Call, 'headers'>, text = ''): string {
  const isKnown = (name: string) => Object.hasOwn(translations, name)
  return isKnown(text) || text.split(',').every(isKnown) ? translateFor(call, text) : text
}
