import type { Amount } from '@/base/decimal'
import { useLoad } from '@/components/useLoad'
import { mallApi } from '@/services/mallApi'

interface Question {
  currentValue: number
  fromCurrencyCode?: string
  currencyCode?: string
}

interface Converted {
  figure: Amount
  /** Given after a failure. */
  retry?: () => Promise<void>
}

/**
 * What the back end credits for an amount. The figure belongs to this amount and this pair of currencies: until
 * their own reply has come, or after it failed, there is none.
 */
export function useConvertedAmount(question: Question | undefined): Converted {
  const key = JSON.stringify(question)
  const { data, failed, reload } = useLoad(
    () =>
      question &&
      mallApi
        .calculate({ param: question })
        .then((reply) => ({ ...reply, data: { key, figure: reply.data } })),
    [key],
  )
  return { figure: data?.key === key ? data?.figure : undefined, retry: failed ? reload : undefined }
}
