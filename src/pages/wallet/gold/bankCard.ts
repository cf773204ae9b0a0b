import { unwrapData } from '@/services/response'
import { mallApi } from '@/services/mallApi'
import type { MallFundInfo } from '@/services/mallApi/types'
import { sendOrVerify } from '@/services/sendOrVerify'

/** Returns whether a record contains all fields of `texts` with the same values. */
export const containsValues = (record: object | undefined, texts: object) =>
  Object.entries(texts).every(
    ([name, text]) => String((record as Record<string, unknown>)?.[name] ?? '') === String(text ?? ''),
  )

/** Stores the member's bank card. Empty strings remove the card. */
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
