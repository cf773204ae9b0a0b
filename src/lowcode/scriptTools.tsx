import { createContext, type ReactNode } from 'react'

import type { AppSliceState } from '@/config/stateTypes'
import { useAppState } from '@/store/useAppState'
import { useCurrencyRate } from '@/utils/currency'

/** What the scripts of a design may use beside the page's data. */
export interface ScriptTools {
  getCurrencySymbol: () => string | undefined
  convertAmount: (amount: any) => unknown
  convertCurrencyAmount: (from: string, to: string, amount: any) => unknown
  appData: AppSliceState
  [name: string]: unknown
}

export const ScriptToolsContext = createContext<ScriptTools | undefined>(undefined)

/** One subscription to the store for a page with hundreds of elements; those without a script never hear of it. */
export function ScriptToolsProvider({ children }: { children: ReactNode }) {
  const { getCurrencySymbol, convertAmount, convertCurrencyAmount } = useCurrencyRate()
  const appData = useAppState((state) => state.app)
  const tools = { getCurrencySymbol, convertAmount, convertCurrencyAmount, appData }
  return <ScriptToolsContext value={tools}>{children}</ScriptToolsContext>
}
