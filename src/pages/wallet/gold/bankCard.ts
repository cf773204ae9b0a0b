import { unwrapData } from '@/services/response'
import { mallApi } from '@/services/mallApi'
import type { MallFundInfo } from '@/services/mallApi/types'
import { sendOrVerify } from '@/services/sendOrVerify'

/** Whether a record contains all these values. */
export const containsValues = (record: object | undefined, texts: object) =>
  Object.entries(texts).every(
    ([name, text]) => String((record as Record<string, unknown>)?.[name] ?? '') === String(text ?? ''),
  )

/** Stores the member's bank card. Empty strings remove it. */
export function storeCard({ id, userId, ...card }: MallFundInfo & { userId: string | number }) {
  const withoutToast = { quiet: true }
  return sendOrVerify(
    () => mallApi.fundInfoModify({ param: { ...card, userId, id } }, withoutToast),
    async () =>
      containsValues(
        unwrapData(await mallApi.queryByUserId({ param: {} }, { ...withoutToast, reload: true })),
        card,
      ),
  )
}
