import { retryOnce } from '@/services/retryOnce'
import { mainApi } from '@/services/mainApi'
import type { Amount, Id, Quotation } from '@/services/mainApi/types'

/** The options of an order that change its price. */
export interface OrderTerms {
  compensationPrice?: Amount
  taxMode?: string
  collectionPrice?: Amount
  userCouponId?: Id
  integral?: Amount
}

/** Loads the amount that is left to pay for an order, broken down by fee. */
export const loadAmountDue = (orderCode: string | undefined, terms: OrderTerms) =>
  retryOnce((how) =>
    mainApi.queryOrderPayAmountByOrderCodeV2(
      {
        compensationPrice: terms.compensationPrice || null,
        taxMode: terms.taxMode,
        orderCode,
        collectionPrice: terms.collectionPrice || null,
        userCouponId: terms.userCouponId || null,
        integral: terms.integral || null,
      },
      how,
    ),
  )

/** Falls back to the total, since some back ends send no `price`. */
export const priceOf = (due?: Quotation) => due?.price ?? due?.totalAmount
