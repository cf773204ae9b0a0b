import { createContext, type ReactNode } from 'react'

import type { AppSliceState } from '@/config/stateTypes'
import { useAppSelector } from '@/store/hooks'
import { useCurrencyRate } from '@/utils/currency'

import { designRates } from './designRates'

/** Functions and data for the scripts of a page design, besides the page's data. */
export interface ScriptTools extends ReturnType<typeof designRates> {
  appData: AppSliceState
  [name: string]: unknown
}

export const ScriptToolsContext = createContext<ScriptTools | undefined>(undefined)

/** Subscribes to the store once for all elements of a page. Elements without a script don't re-render. */
export function ScriptToolsProvider({ children }: { children: ReactNode }) {
  const rates = useCurrencyRate()
  const appData = useAppSelector((state) => state.app)
  return <ScriptToolsContext value={{ ...designRates(rates), appData }}>{children}</ScriptToolsContext>
}
