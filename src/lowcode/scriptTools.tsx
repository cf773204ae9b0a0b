import { createContext, type ReactNode } from 'react'

import type { AppSliceState } from '@/config/stateTypes'
import { useAppSelector } from '@/store/hooks'
import { useCurrencyRate } from '@/utils/currency'

import { designRates } from './designRates'

/** What the scripts of a design may use beside the page's data. */
export interface ScriptTools extends ReturnType<typeof designRates> {
  appData: AppSliceState
  [name: string]: unknown
}

export const ScriptToolsContext = createContext<ScriptTools | undefined>(undefined)

/** One subscription to the store for a page with hundreds of elements; those without a script never hear of it. */
export function ScriptToolsProvider({ children }: { children: ReactNode }) {
  const rates = useCurrencyRate()
  const appData = useAppSelector((state) => state.app)
  return <ScriptToolsContext value={{ ...designRates(rates), appData }}>{children}</ScriptToolsContext>
}
