import { createContext, use, type ReactNode } from 'react'

import type { LangJson } from './pageDesign'

interface LangJsonPair {
  langJson?: LangJson
  setLangJson: (table: LangJson | undefined) => void
}

const LangJsonContext = createContext<LangJsonPair | undefined>(undefined)

/** Makes a page's translations available to everything drawn on it. */
export function LangJsonProvider({
  langJson,
  setLangJson,
  children,
}: LangJsonPair & { children: ReactNode }) {
  // The value stays the same record until one of the two changes: hundreds of texts read it.
  return <LangJsonContext value={{ langJson, setLangJson }}>{children}</LangJsonContext>
}

export function useLangJson(): LangJsonPair {
  const pair = use(LangJsonContext)
  if (!pair) throw new Error('useLangJson must be used within a LangJsonProvider')
  return pair
}

/** A designer's text in a language, or the text itself. */
export function getLocaleText(text: string, table: LangJson | undefined, language: string): string {
  const translations = table && Object.hasOwn(table, text) ? table[text] : undefined
  const translated = translations?.[language] || (language === 'zh-TW' && translations?.['zh-Hant'])
  // A designer may have typed a number, or nothing.
  return String(translated || (text ?? ''))
}
