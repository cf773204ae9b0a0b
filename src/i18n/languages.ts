import type { Language } from './language'

interface LanguageNames {
  name: string
  /** The language's name in Chinese. Empty for Chinese itself. */
  chineseName: string
}

/** The languages in the order in which members see them. */
export const languages: Record<Language, LanguageNames> = {
  'zh-CN': { name: '简体中文', chineseName: '' },
  'zh-TW': { name: '繁體中文', chineseName: '' },
  en: { name: 'English', chineseName: '英文' },
  ja: { name: '日本語', chineseName: '日语' },
}
