import { createContext, type ReactNode } from 'react'

import { symbolOfCurrency } from '@/base/currencyMath'
import type { Amount } from '@/base/decimal'
import type { AppSliceState } from '@/config/stateTypes'
import { useAppState } from '@/store/useAppState'
import { notConverted, useCurrencyRate } from '@/utils/currency'

/** What the scripts of a design may use beside the page's data. */
export interface ScriptTools {
  /** Of the currency that the member has chosen. */
  getCurrencySymbol: () => string
  /** A yuan amount in that currency. */
  convertAmount: (amount: Amount) => unknown
  convertCurrencyAmount: (from: string, to: string, amount: Amount) => unknown
  appData: AppSliceState
  [name: string]: unknown
}

export const ScriptToolsContext = createContext<ScriptTools | undefined>(undefined)

/** One subscription to the store for a page with hundreds of elements; those without a script never hear of it. */
export function ScriptToolsProvider({ children }: { children: ReactNode }) {
  const rates = useCurrencyRate()
  const appData = useAppState((state) => state.app)
  // Scripts write the one sign before converted yuan and before the member's balance: what lacks a rate must not pass
  // for either.
  const tools: ScriptTools = {
    getCurrencySymbol: () => symbolOfCurrency(rates.selectedCurrencyCode),
    convertAmount: (amount) => (rates.hasYuanRate ? rates.convertAmount(amount) : notConverted),
    convertCurrencyAmount: (from, to, amount) =>
      rates.hasCurrencyRate(from, to) ? rates.convertCurrencyAmount(from, to, amount) : notConverted,
    appData,
  }
  return <ScriptToolsContext value={tools}>{children}</ScriptToolsContext>
}
