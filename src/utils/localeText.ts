import type { ShopInfor } from '@/config/stateTypes'
import { currentLanguage, inTraditionalScript } from '@/i18n/language'
import { getTransfersTextByKey } from '@/services/translation'
import { getStore } from '@/store/store'
import { useAppSelector } from '@/store/hooks'

const languageAliases = new Map([
  ['zh-Hant', 'zh-TW'],
  ['zh-TW', 'zh-Hant'],
  ['zh_CN', 'zh-CN'],
  ['zh_TW', 'zh-TW'],
])

/**
 * Returns the shop's own translation of a back-end text. Without one, returns the text itself, in traditional
 * characters for zh-TW.
 */
export function replaceLocaleText(
  text: string | null | undefined,
  shop: ShopInfor,
  language: string,
): string {
  if (!text) return ''
  const map = shop.offiaccountFollowData?.otherJson.localeTextMap ?? {}
  const codes = [language, languageAliases.get(language)].filter((code) => code !== undefined)
  const findText = (source: string) =>
    codes.map((code) => map[code]).find((texts) => texts && Object.hasOwn(texts, source))?.[source]

  const shopText = findText(text)
  if (shopText !== undefined) return shopText
  if (!codes.includes('zh-TW') && !codes.includes('zh-Hant')) return text
  const traditional = inTraditionalScript(text)
  return findText(traditional) ?? traditional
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
