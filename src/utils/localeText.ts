import type { ShopInfor } from '@/config/stateTypes'
import { currentLanguage, inTraditionalScript } from '@/i18n/language'
import { getTransfersTextByKey } from '@/services/translation'
import { getStore } from '@/store/store'
import { useAppSelector } from '@/store/hooks'

const otherNames = new Map([
  ['zh-Hant', 'zh-TW'],
  ['zh-TW', 'zh-Hant'],
  ['zh_CN', 'zh-CN'],
  ['zh_TW', 'zh-TW'],
])

/**
 * Returns the shop's own translation of a back-end text, otherwise the text in simplified or traditional characters.
 */
export function replaceLocaleText(
  text: string | null | undefined,
  shop: ShopInfor,
  language: string,
): string {
  if (!text) return ''
  const map = shop.offiaccountFollowData?.otherJson.localeTextMap ?? {}
  const names = [language, otherNames.get(language)].filter((name) => name !== undefined)
  const wordingOf = (source: string) =>
    names.map((name) => map[name]).find((texts) => texts && Object.hasOwn(texts, source))?.[source]

  const wording = wordingOf(text)
  if (wording !== undefined) return wording
  if (!names.includes('zh-TW') && !names.includes('zh-Hant')) return text
  const traditional = inTraditionalScript(text)
  return wordingOf(traditional) ?? traditional
}

export function useLocaleTextTransfer() {
  const shop = useAppSelector((state) => state.app.shopInfor)
  const nowLocale = currentLanguage()
  return { transferLocaleText: (text?: string | null) => replaceLocaleText(text, shop, nowLocale), nowLocale }
}

/** `transferLocaleText` for code outside components. */
export const transferLocaleTextFn = (text?: string | null) =>
  replaceLocaleText(text, getStore().app.shopInfor, currentLanguage())

/** Returns a text of the back end for display: translated if possible, and in the characters of the member's language. */
export const backendText = (text?: string | null) => transferLocaleTextFn(getTransfersTextByKey(text))
