import { retryOnce } from '@/services/retryOnce'
import type { mainApi } from '@/services/mainApi'
import type { Operation } from '@/services/operation'

import type { FormValues, FormState } from '../types'
import type { createRequestChains } from './requestChains'

/** The requests that load the data of the form. */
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

/** Retries each request once. Otherwise a single error would cost the order its route, coupon or insurance. */
export function withRetry(api: FormApi): FormApi {
  const insistOn = (name: keyof FormApi): Operation<unknown, unknown> => {
    const ask = api[name] as Operation<unknown, unknown>
    return (given, settings) => retryOnce((how) => ask(given, { ...settings, ...how }))
  }
  return Object.fromEntries(lookUps.map((name) => [name, insistOn(name)])) as unknown as FormApi
}

/** Each kind depends on those before it: the route on the address, the price on the route, the coupons on the price. */
export const runKinds = ['address', 'route', 'price', 'coupons'] as const

/** Shared by the modules of the form. */
export interface FormContext {
  get: () => FormState
  patch: (changes: Partial<FormState>) => void
  edit: (changes: Partial<FormValues>) => void
  runs: ReturnType<typeof createRequestChains<(typeof runKinds)[number]>>
  api: FormApi
  wait: (milliseconds: number) => Promise<void>
  alert: (title: string, message?: string) => void
}
