import { retryOnce } from '@/services/retryOnce'
import { mainApi } from '@/services/mainApi'
import type { Amount, Id, Quotation } from '@/services/mainApi/types'

/** What was chosen for an order and changes its price. */
export interface OrderTerms {
  compensationPrice?: Amount
  taxMode?: string
  collectionPrice?: Amount
  userCouponId?: Id
  integral?: Amount
}

/** What is left to pay of an order, with its parts. */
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

/** Some back ends name only the total. */
export const priceOf = (due?: Quotation) => due?.price ?? due?.totalAmount
