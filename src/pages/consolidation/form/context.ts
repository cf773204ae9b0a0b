import { retryOnce } from '@/services/retryOnce'
import type { mainApi } from '@/services/mainApi'
import type { Operation } from '@/services/operation'

import type { FormValues, FormState } from '../types'
import type { createRequestChains } from './requestChains'

/** The requests that load the data of the form. */
const requestNames = [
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

export type FormApi = Pick<typeof mainApi, (typeof requestNames)[number]>

/** Retries each request once, since a single error could remove the route, coupon or insurance from the order. */
export function withRetry(api: FormApi): FormApi {
  const retrying = (name: keyof FormApi): Operation<unknown, unknown> => {
    const send = api[name] as Operation<unknown, unknown>
    return (input, settings) => retryOnce((retryOptions) => send(input, { ...settings, ...retryOptions }))
  }
  return Object.fromEntries(requestNames.map((name) => [name, retrying(name)])) as unknown as FormApi
}

/**
 * Kinds of requests. Each depends on the kinds before it: the route on the address, the price on the route, the coupons
 * on the price.
 */
export const requestKinds = ['address', 'route', 'price', 'coupons'] as const

/** State and functions that the modules of the consolidation form share. */
export interface FormContext {
  get: () => FormState
  patch: (changes: Partial<FormState>) => void
  edit: (changes: Partial<FormValues>) => void
  runs: ReturnType<typeof createRequestChains<(typeof requestKinds)[number]>>
  api: FormApi
  wait: (milliseconds: number) => Promise<void>
  alert: (title: string, message?: string) => void
}
