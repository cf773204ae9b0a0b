import { traditionalized } from '../src/base/chineseScript'
import type { Call } from './backend'

// The vocabulary of the seed, English and Japanese. Anything else comes back with a mark, so that a test can see
// that a text went through the service.
const known: Record<string, [string, string]> = {
  普货: ['General cargo', '一般貨物'],
  特货: ['Sensitive cargo', '特殊貨物'],
  空运: ['Air freight', '航空便'],
  海运: ['Sea freight', '船便'],
  海快: ['Sea express', '船便エクスプレス'],
  广州仓: ['Guangzhou', '広州倉庫'],
  深圳仓: ['Shenzhen', '深圳倉庫'],
  义乌仓: ['Yiwu', '義烏倉庫'],
}

/** Lets a feature add the words of its seed. */
export const addVocabulary = (words: Record<string, [string, string]>) => void Object.assign(known, words)

const names = new Set<string>()

/** Names that the shop keeps in every language: each member reads them in the own one. */
export function addNames(words: Record<string, [string, string]>) {
  addVocabulary(words)
  for (const name of Object.keys(words)) names.add(name)
}

/** For `JSON.stringify`: the shop's names in a language, given as clients name it. */
export function namesIn(locale: string) {
  const inLanguage = (_key: string, value: unknown): unknown => {
    if (typeof value !== 'string') return value
    if (names.has(value)) return inLanguageOf({ headers: { locale } }, value)
    // Some records travel as text within others.
    return /^\{".*\}$/.test(value) ? JSON.stringify(JSON.parse(value), inLanguage) : value
  }
  return inLanguage
}

/** Every client receives them when it starts. */
export const systemEntries = (target: string) =>
  Object.keys(known).map((sourceText) => ({ sourceText, transferText: translate(sourceText, target) }))

export function translate(text: string, target: string): string {
  // Sign by sign, "after" would stay the word for an empress; 后里 is a place.
  if (target === 'zh-tw') return traditionalized(text).replace(/后(?!里)/g, '後')
  const wordFor = (word: string) =>
    Object.hasOwn(known, word) ? known[word][target === 'ja' ? 1 : 0] : undefined
  // The goods of a parcel come as one text.
  const names = text.split(',').map(wordFor)
  if (!wordFor(text) && names.every(Boolean)) return names.join(', ')
  // Japanese has the same signs: what has been translated stays.
  const isForeign =
    /\p{Script=Han}/u.test(text) && !Object.values(known).some((words) => words.includes(text))
  return wordFor(text) ?? (isForeign ? `[${target}] ${text}` : text)
}

const languages: Record<string, string> = { en: 'en', jp: 'ja', cht: 'zh-tw' }

/** Some texts the back ends themselves send in the language of the client. */
export function inLanguageOf({ headers }: Pick<Call, 'headers'>, text: string): string {
  const language = languages[String(headers.locale)]
  return language && text ? translate(text, language) : text
}

/** Names of the seed in the language of the client; what members have written stays. */
export function nameFor(call: Pick<Call, 'headers'>, text = ''): string {
  return Object.hasOwn(known, text) ? inLanguageOf(call, text) : text
}
