import i18next from 'i18next'
import { Platform } from 'react-native'

import { localStorage } from '@/base/storage'

import { deviceLocale } from './deviceLocale'

type Table = Record<string, unknown>

// Only the table in force is loaded; the others come when the member picks them.
const tables = {
  en: () => import('./tables/en.json') as Promise<{ default: Table }>,
  'zh-CN': () => import('./tables/zh-CN.json') as Promise<{ default: Table }>,
  'zh-TW': () => import('./tables/zh-TW.json') as Promise<{ default: Table }>,
  ja: () => import('./tables/ja.json') as Promise<{ default: Table }>,
}

export type Language = keyof typeof tables
export type NonChineseLanguage = Exclude<Language, `zh-${string}`>

const storageKey = 'appLanguage'
const fallback = 'zh-CN'
const traditional = ['zh-TW', 'zh-Hant', 'zh_Hant']

/** The language that serves a device's tag: "en" for "en-US", "zh-TW" for "zh-Hant-TW", Chinese for any other. */
function tableOf(tag: string): Language {
  if (/Hant|^zh-(TW|HK|MO)/i.test(tag)) return 'zh-TW'
  const part = tag.split('-')[0]
  return part in tables ? (part as Language) : fallback
}

let convert = (text: string) => text

/** Chinese texts of the shop in the script of its members; the characters come with the language that wants them. */
export const inTraditionalScript = (text: string) => convert(text)

async function loadScript(language: string) {
  if (traditional.includes(language)) convert = (await import('@/base/chineseScript')).traditionalized
}

async function loadTable(language: string) {
  await loadScript(language)
  const code = tableOf(language)
  if (!i18next.hasResourceBundle(code, 'translation')) {
    i18next.addResourceBundle(code, 'translation', (await tables[code]()).default)
  }
}

const missed = new Set<string>()

/** What stands in the place of a text that no table has. Some keys are texts of the shop, which stand for themselves. */
function textOfMissing(key: string, text?: string) {
  const isKnown = text !== undefined || !/^\w+(\.\S+)+$/.test(key) || missed.has(key)
  if (__DEV__ && !isKnown && i18next.hasResourceBundle(i18next.language, 'translation')) {
    missed.add(key)
    console.warn(`No table has the text "${key}"`)
  }
  return text ?? key
}

let texts: Promise<void> = Promise.resolve()

/** Settles when the first texts are there: what is asked for before may fail before, and wants to be told in words. */
export const waitForTexts = () => texts.catch(() => {})

/** Runs once before anything is drawn: the member's choice, else the device's first language. */
export const initLanguage = (language = localStorage.getItem(storageKey) || deviceLocale()) =>
  (texts = loadFirstTexts(tableOf(language)))

async function loadFirstTexts(code: Language) {
  const loading = Promise.all([tables[code](), loadScript(code)])
  // Browsers choose the forms of Chinese characters, and the voice that reads them out, by the page's language.
  if (Platform.OS === 'web') onLanguageChanged((shown) => (document.documentElement.lang = shown))
  // The language holds from now on, for requests too; its texts follow.
  void i18next.init({
    lng: code,
    fallbackLng: code,
    resources: {},
    partialBundledLanguages: true,
    interpolation: { prefix: '{', suffix: '}', escapeValue: false },
    nsSeparator: false,
    ignoreJSONStructure: false,
    parseMissingKeyHandler: textOfMissing,
    returnedObjectHandler: (key: string) => key,
    showSupportNotice: false,
  } as Parameters<typeof i18next.init>[0])
  const [{ default: table }] = await loading
  i18next.addResourceBundle(code, 'translation', table)
}

/** A `Language`, or the tag that the shop's record names as its default. */
export const currentLanguage = (): string => i18next.language ?? fallback

/** For this run only. */
export async function showLanguage(code: string) {
  await loadTable(code)
  await i18next.changeLanguage(code)
}

export async function switchLanguage(code: string) {
  const former = localStorage.getItem(storageKey)
  // Before its texts are there: fetching them may lead to a new version of the page, which begins with this language.
  localStorage.setItem(storageKey, code)
  try {
    await showLanguage(code)
  } catch (error) {
    if (former) localStorage.setItem(storageKey, former)
    else localStorage.removeItem(storageKey)
    throw error
  }
}

/** Hears each switch with the new code; returns what ends the listening. */
export function onLanguageChanged(listener: (code: string) => void) {
  i18next.on('languageChanged', listener)
  return () => i18next.off('languageChanged', listener)
}

/**
 * The text of a key in the language in force, or the key itself when no table has it.
 * The root draws everything anew after a switch, so views may call this freely.
 */
export function $t(key: string, values?: Record<string, unknown>): string {
  return i18next.t(key, values ?? {}) as string
}

export const isTraditionalChinese = () => traditional.includes(currentLanguage())

/** Languages with longer words want smaller type or wrapped rows. */
export const checkIsLargeLanguage = () =>
  !['zh-Hans', 'zh-Hant', 'zh-CN', 'zh-TW'].includes(currentLanguage())
