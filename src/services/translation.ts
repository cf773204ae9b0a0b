import { appType, joinUrl } from '@/config/site'
import { currentLanguage, type Language } from '@/i18n/language'

import { mainBaseUrl } from './mainRequest'
import { setVocabularyRequest } from './vocabulary'

interface TranslationOptions {
  /** Paths of the fields to translate, as lists of dotted names. */
  transferKeysConfig: string[][]
  /** 1 for the back end's own vocabulary, 0 for other texts. */
  isSystemText?: 0 | 1
  /** Record whose keys are the only texts to translate. */
  filterData?: Record<string, unknown>
}

interface TranslateBatchRequest {
  isSystemText: 0 | 1
  texts: string[]
  sourceLanguage: string
  targetLanguage: string
}

/** Path prefix of services that all client types share. */
export const frontServiceUrl = '/frontserver'
const wireCodes: Record<Exclude<Language, 'zh-CN'>, string> & Record<string, string> = {
  en: 'en',
  ja: 'ja',
  'zh-TW': 'zh-tw',
}

/**
 * Translations by language and source text. Responses keep their source texts, and screens look up the translations.
 */
export const translationCache = {
  data: new Map<string, Map<string, string>>(Object.keys(wireCodes).map((code) => [code, new Map()])),
}

/** Time in ms after which a list is shown without its translations. */
const translationTimeoutMs = 5000

async function plainRequest(path: string, init?: RequestInit) {
  const reply = await fetch(joinUrl(mainBaseUrl(), frontServiceUrl + path), init)
  if (!reply.ok) throw new Error(`HTTP error! status: ${reply.status}`)
  return reply.json()
}

export async function getSystemTranslateText(
  language: string,
): Promise<{ sourceText: string; transferText: string }[]> {
  const target = wireCodes[language]
  if (!target) return []
  const query = `isSystemText=1&targetLanguage=${target}&appType=${encodeURIComponent(appType)}`
  const reply = await plainRequest(`/translate/entries?${query}`)
  if (reply.success === false) throw new Error(reply.msg)
  return reply.data?.entries ?? []
}

export async function alibabaProductTextTranslate(
  batch: TranslateBatchRequest,
): Promise<{ sourceText: string; translatedText: string }[]> {
  const reply = await plainRequest('/translate/batch', {
    method: 'POST',
    headers: { 'Content-Type': 'application/json' },
    body: JSON.stringify({ ...batch, appType }),
  })
  return reply.data?.results ?? []
}

/** Loads the back end's vocabulary in a language. */
export async function getInitTransfersTextData(language: string) {
  try {
    const known = translationCache.data.get(language)
    const load = () => getSystemTranslateText(language)
    // Retried once, because back-end texts would stay Chinese until the app is restarted.
    const vocabulary = load().catch(load)
    setVocabularyRequest(vocabulary.catch(() => {}))
    for (const entry of await vocabulary) known?.set(entry.sourceText, entry.transferText)
  } catch (error) {
    console.warn('Failed to load system translations:', String(error))
  }
  return translationCache
}

const memberAt = (value: unknown, path: string) =>
  path
    .split('.')
    .reduce<unknown>(
      (inner, name) =>
        typeof inner === 'object' && inner !== null && Object.hasOwn(inner, name)
          ? (inner as Record<string, unknown>)[name]
          : undefined,
      value,
    )

function collectTexts(value: unknown, path: string[], texts: Set<string>) {
  path.forEach((segment, index) => {
    const found = memberAt(value, segment)
    const rest = path.slice(index + 1)
    if (Array.isArray(found)) {
      for (const element of found) {
        if (typeof element === 'object' && element !== null) collectTexts(element, rest, texts)
        else if (typeof element === 'string') texts.add(element)
      }
    } else if (typeof found === 'object' && found !== null) collectTexts(found, rest, texts)
    else if (typeof found === 'string') texts.add(found)
  })
}

/** Loads missing translations for fields of a response. Returns the response unchanged. */
export async function transferKeysConfigToSetMap<Reply>(
  { transferKeysConfig, isSystemText = 0, filterData }: TranslationOptions,
  reply: Reply,
  language = currentLanguage(),
): Promise<Reply> {
  const known = translationCache.data.get(language)
  if (!known || !transferKeysConfig.length) return reply
  const found = new Set<string>()
  for (const path of transferKeysConfig) collectTexts(reply, path, found)
  const texts = [...found].filter((text) => text && !known.get(text) && (!filterData || filterData[text]))
  if (!texts.length) return reply
  let timer: ReturnType<typeof setTimeout> | undefined
  try {
    const batch = { isSystemText, texts, sourceLanguage: 'zh', targetLanguage: wireCodes[language] }
    const translated = alibabaProductTextTranslate(batch).then((results) => {
      for (const result of results) known.set(result.sourceText, result.translatedText)
    })
    await Promise.race([
      translated,
      new Promise((resolve) => (timer = setTimeout(resolve, translationTimeoutMs))),
    ])
  } catch (error) {
    console.warn('Failed to translate texts:', String(error))
  } finally {
    clearTimeout(timer)
  }
  return reply
}

/** Returns the loaded translation of a back-end text into the current language, or the text itself. */
export function getTransfersTextByKey(text?: string | number | null): string {
  if (!text) return ''
  return translationCache.data.get(currentLanguage())?.get(String(text)) || String(text)
}

/**
 * Replaces a source text by its translation within a longer text. If the longer text doesn't contain it, returns the
 * translation alone.
 */
export function filterToReplaceTransferText(
  text = '',
  sourceText = '',
  language = currentLanguage(),
): string {
  const translation = translationCache.data.get(language)?.get(sourceText)
  if (!translation) return text
  return text.includes(sourceText) ? text.replace(sourceText, () => translation) : translation
}
