import type { mainApi } from '@/services/mainApi'

import type { FormValues, FormState } from '../types'
import type { createNewestRuns } from './newestRuns'

export type FormApi = Pick<
  typeof mainApi,
  | 'customerVerify'
  | 'getAddressPageList'
  | 'getDefaultAddr'
  | 'getPackageImagePaths'
  | 'getPackageList'
  | 'getSettlementDestCountryConfig'
  | 'logisticServiceQueryPageList'
  | 'queryCurrentShopCurrency'
  | 'queryOrderPayAmountV2'
  | 'queryOrderProcessedList'
  | 'queryProducts'
  | 'querySelectList'
  | 'queryUserCouponList'
  | 'queryUserIntegral'
>

/** An address leads to a route, a route to a price, and a price to the coupons that suit it. */
export const runKinds = ['address', 'route', 'price', 'coupons'] as const

/** What the parts of the form share. */
export interface FormContext {
  get: () => FormState
  patch: (changes: Partial<FormState>) => void
  edit: (changes: Partial<FormValues>) => void
  runs: ReturnType<typeof createNewestRuns<(typeof runKinds)[number]>>
  api: FormApi
  wait: (milliseconds: number) => Promise<void>
  alert: (title: string, message?: string) => void
}
