import { retryOnce } from '@/services/retryOnce'
import type { mainApi } from '@/services/mainApi'
import type { Operation } from '@/services/operation'

import type { FormValues, FormState } from '../types'
import type { createRequestChains } from './requestChains'

/** What the form looks up. */
const lookUps = [
  'customerVerify',
  'getAddressPageList',
  'getDefaultAddr',
  'getPackageImagePaths',
  'getPackageList',
  'getSettlementDestCountryConfig',
  'logisticServiceQueryPageList',
  'queryCurrentShopCurrency',
  'queryOrderPayAmountV2',
  'queryOrderProcessedList',
  'queryProducts',
  'querySelectList',
  'queryUserCouponList',
  'queryUserIntegral',
] as const

export type FormApi = Pick<typeof mainApi, (typeof lookUps)[number]>

/** The order depends on each of them: route, coupon or insurance would be lost by one refusal. */
export function withRetry(api: FormApi): FormApi {
  const insistOn = (name: keyof FormApi): Operation<unknown, unknown> => {
    const ask = api[name] as Operation<unknown, unknown>
    return (given, settings) => retryOnce((how) => ask(given, { ...settings, ...how }))
  }
  return Object.fromEntries(lookUps.map((name) => [name, insistOn(name)])) as unknown as FormApi
}

/** An address leads to a route, a route to a price, and a price to the coupons that suit it. */
export const runKinds = ['address', 'route', 'price', 'coupons'] as const

/** What the parts of the form share. */
export interface FormContext {
  get: () => FormState
  patch: (changes: Partial<FormState>) => void
  edit: (changes: Partial<FormValues>) => void
  runs: ReturnType<typeof createRequestChains<(typeof runKinds)[number]>>
  api: FormApi
  wait: (milliseconds: number) => Promise<void>
  alert: (title: string, message?: string) => void
}
