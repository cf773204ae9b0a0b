import type { Amount } from '@/base/decimal'
import { useLoad } from '@/components/useLoad'
import { mallApi } from '@/services/mallApi'

interface ConversionQuery {
  currentValue: number
  fromCurrencyCode?: string
  currencyCode?: string
}

interface Converted {
  figure: Amount
  /** Requests the amount again. Only set after an error. */
  retry?: () => Promise<void>
}

/**
 * Loads the gold that the back end credits for an amount. `figure` is `undefined` until the response for this amount
 * and these currencies has arrived.
 */
export function useConvertedAmount(query: ConversionQuery | undefined): Converted {
  const key = JSON.stringify(query)
  const { data, failed, reload } = useLoad(
    () =>
      query &&
      mallApi.calculate({ param: query }).then((reply) => ({ ...reply, data: { key, figure: reply.data } })),
    [key],
  )
  return { figure: data?.key === key ? data?.figure : undefined, retry: failed ? reload : undefined }
}
