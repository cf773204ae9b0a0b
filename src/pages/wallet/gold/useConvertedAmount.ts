import type { Amount } from '@/base/decimal'
import { useLoad } from '@/components/useLoad'
import { mallApi } from '@/services/mallApi'

interface Question {
  currentValue: number
  fromCurrencyCode?: string
  currencyCode?: string
}

/**
 * What the back end credits for an amount. The figure belongs to this amount and this pair of currencies: until
 * their own reply has come, or after it failed, there is none.
 */
export function useConvertedAmount(question: Question | undefined): Amount {
  const key = JSON.stringify(question)
  const { data } = useLoad(
    () =>
      question &&
      mallApi
        .calculate({ param: question })
        .then((reply) => ({ ...reply, data: { key, figure: reply.data } })),
    [key],
  )
  return data && data.key === key ? data.figure : undefined
}
