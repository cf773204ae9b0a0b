import i18next from 'i18next'
import { Platform } from 'react-native'

import { localStorage } from '@/base/storage'

import { deviceLocale } from './deviceLocale'

type Table = Record<string, unknown>

// Each table is loaded when its language is selected.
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

/**
 * Returns the app's language for a language tag: "en" for "en-US", "zh-TW" for "zh-Hant-TW". Unknown languages get
 * simplified Chinese.
 */
function toLanguage(tag: string): Language {
  if (/Hant|^zh-(TW|HK|MO)/i.test(tag)) return 'zh-TW'
  const part = tag.split('-')[0]
  return part in tables ? (part as Language) : fallback
}

let convert = (text: string) => text

/**
 * Converts Chinese texts of the shop to traditional characters. Returns them unchanged until the app has been shown in
 * traditional Chinese.
 */
export const inTraditionalScript = (text: string) => convert(text)

async function loadCharacters(language: string) {
  if (traditional.includes(language)) convert = (await import('@/base/chineseScript')).traditionalized
}

async function loadTable(language: string) {
  await loadCharacters(language)
  const code = toLanguage(language)
  if (!i18next.hasResourceBundle(code, 'translation')) {
    i18next.addResourceBundle(code, 'translation', (await tables[code]()).default)
  }
}

const reportedKeys = new Set<string>()

/**
 * Returns the text for a key that is missing in the tables. Some keys are texts of the shop, which are shown as they
 * are.
 */
function missingText(key: string, text?: string) {
  const isKnown = text !== undefined || !/^\w+(\.\S+)+$/.test(key) || reportedKeys.has(key)
  if (__DEV__ && !isKnown && i18next.hasResourceBundle(i18next.language, 'translation')) {
    reportedKeys.add(key)
    console.warn(`Missing text: "${key}"`)
  }
  return text ?? key
}

let firstTexts: Promise<void> = Promise.resolve()

/**
 * Resolves once the texts of the first language are loaded, or have failed to load. Requests can fail before that, and
 * need a text for their error message.
 */
export const waitForTexts = () => firstTexts.catch(() => {})

/** Sets the language before the first render: the language that the member selected, or that of the device. */
export const initLanguage = (language = localStorage.getItem(storageKey) || deviceLocale()) =>
  (firstTexts = loadFirstTexts(toLanguage(language)))

async function loadFirstTexts(code: Language) {
  const loading = Promise.all([tables[code](), loadCharacters(code)])
  // Browsers need the document's language to select the shapes of Chinese characters and the voice of screen readers.
  if (Platform.OS === 'web') onLanguageChanged((shown) => (document.documentElement.lang = shown))
  // The language is set before its texts have loaded, since requests send it.
  void i18next.init({
    lng: code,
    fallbackLng: (tag) => [toLanguage(tag)],
    resources: {},
    partialBundledLanguages: true,
    interpolation: { prefix: '{', suffix: '}', escapeValue: false },
    nsSeparator: false,
    ignoreJSONStructure: false,
    parseMissingKeyHandler: missingText,
    returnedObjectHandler: (key: string) => key,
    showSupportNotice: false,
  } as Parameters<typeof i18next.init>[0])
  const [{ default: table }] = await loading
  i18next.addResourceBundle(code, 'translation', table)
}

/** Returns the current language: a `Language`, or another tag that is the default in the shop's settings. */
export const currentLanguage = (): string => i18next.language ?? fallback

/** Changes the language until the app is restarted. */
export async function showLanguage(code: string) {
  await loadTable(code)
  await i18next.changeLanguage(code)
}

export async function switchLanguage(code: string) {
  const former = localStorage.getItem(storageKey)
  // The new language is stored first: if there is a new version of the web app, loading the texts can reload the tab.
  localStorage.setItem(storageKey, code)
  try {
    await showLanguage(code)
  } catch (error) {
    if (former) localStorage.setItem(storageKey, former)
    else localStorage.removeItem(storageKey)
    throw error
  }
}

/** Calls `listener` after each language change. Returns the unsubscribe function. */
export function onLanguageChanged(listener: (code: string) => void) {
  i18next.on('languageChanged', listener)
  return () => i18next.off('languageChanged', listener)
}

/**
 * Returns the text of a key in the current language, or the key itself if no table has it. Safe to call while
 * rendering: the root re-renders everything after a language change.
 */
export function $t(key: string, values?: Record<string, unknown>): string {
  return i18next.t(key, values ?? {}) as string
}

export const isTraditionalChinese = () => traditional.includes(currentLanguage())

/** Whether the language has long words, which need smaller type or wrapped rows. */
export const checkIsLargeLanguage = () =>
  !['zh-Hans', 'zh-Hant', 'zh-CN', 'zh-TW'].includes(currentLanguage())
