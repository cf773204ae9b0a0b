import { createContext, use, type ReactNode } from 'react'

import type { LangJson } from './pageDesign'

interface LangJsonPair {
  langJson?: LangJson
  setLangJson: (table: LangJson | undefined) => void
}

const LangJsonContext = createContext<LangJsonPair | undefined>(undefined)

export function LangJsonProvider({
  langJson,
  setLangJson,
  children,
}: LangJsonPair & { children: ReactNode }) {
  // Hundreds of texts read this value. React Compiler keeps its identity until `langJson` or `setLangJson` changes.
  return <LangJsonContext value={{ langJson, setLangJson }}>{children}</LangJsonContext>
}

export function useLangJson(): LangJsonPair {
  const pair = use(LangJsonContext)
  if (!pair) throw new Error('useLangJson must be used within a LangJsonProvider')
  return pair
}

/** The translation of a text in a page design, or the text itself. */
export function getLocaleText(text: string, table: LangJson | undefined, language: string): string {
  const translations = table && Object.hasOwn(table, text) ? table[text] : undefined
  const translated = translations?.[language] || (language === 'zh-TW' && translations?.['zh-Hant'])
  // Page designs may contain a number, or no text at all.
  return String(translated || (text ?? ''))
}
