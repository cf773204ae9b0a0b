import type { RouteChoice } from '@/services/mainApi/types'

import type { FormContext } from './context'
import { createEarlyAnswers } from '@/base/earlyAnswers'
import type { Step } from './newestRuns'
import { couponQuoteRequest, extraProductQuery, quotedForCoupons, quoteRequest } from './records'

/** Most quotes wait a moment for further changes. */
const pause = 500

const amountFields = ['collectionPrice', 'compensationPrice', 'integral', 'taxMode', 'userCouponId'] as const

export function createPricing({ get, patch, edit, runs, api, wait }: FormContext) {
  // The route's tax and insurance products and the coupons are not loaded for every quote. Once they are due,
  // they stay so until they are there, also when another change overtakes the one that needs them.
  let areExtrasDue = false
  let quotedAmounts = ''

  // Only their ids count: nobody reads their names.
  const extraProducts = createEarlyAnswers((query: RouteChoice) =>
    api.queryProducts(query, { untranslated: true }),
  )
  const extraQueries = () => [extraProductQuery(get(), 3), extraProductQuery(get(), 4)]

  const amounts = () => JSON.stringify(amountFields.map((field) => get().formData[field]))

  const forgetQuote = () => {
    patch({ quotation: {} })
    edit({ serviceProductId: '' })
  }

  async function getOrderOtherInfo(step: Step) {
    const [tax, insurance] = await Promise.all(extraQueries().map((query) => step(extraProducts.ask(query))))
    if (tax) patch({ taxProductId: tax.data?.[0]?.id ?? '' })
    if (insurance) patch({ compensationProductId: insurance.data?.[0]?.id ?? '' })
  }

  async function requestQuotation(step: Step) {
    const { formData, address } = get()
    const { cargoType, freightType, carrierCode, productId } = formData
    quotedAmounts = amounts()
    if (!cargoType || !freightType || !carrierCode || !productId || !address.id) return forgetQuote()
    const reply = await step(api.queryOrderPayAmountV2(quoteRequest(get())))
    if (reply && !reply.data) {
      runs.fail('price')
      return forgetQuote()
    }
    patch({ quotation: reply?.data ?? {} })
    if (reply?.data) edit({ serviceProductId: reply.data.serviceProductId })
  }

  /** What the back end refuses to tell is not known: no coupon leaves the order for that. */
  const isRefused = ({ success }: { success?: boolean }) => {
    if (success === false) runs.fail('coupons')
    return success === false
  }

  /** A coupon that no longer suits weight and price leaves the order. */
  async function loadUserCouponList(step: Step) {
    if (get().formData.orderProcessed === quotedForCoupons) {
      const reply = await step(api.queryOrderPayAmountV2(couponQuoteRequest(get())))
      if (reply?.data) patch({ quotation: reply.data })
    }
    const { feeWeight, price } = get().quotation
    const hasCoupon = Boolean(get().formData.userCouponId)
    const [reply] = await Promise.all([
      step(api.queryUserCouponList({ weight: feeWeight, totalAmount: price })),
      // Without a coupon, the quote that follows is the same whatever the list holds.
      hasCoupon ? undefined : requestQuotation(step),
    ])
    if (!reply || isRefused(reply)) return
    const coupons = reply.data ?? []
    patch({ coupons })
    const { userCouponId } = get().formData
    if (!hasCoupon || coupons.some(({ id }) => String(id) === String(userCouponId))) return
    edit({ userCouponId: '' })
    await requestQuotation(step)
  }

  const needExtras = () => {
    areExtrasDue = true
  }

  /** Their query needs the names of the route, but not its product. */
  const askExtrasAhead = () => {
    if (areExtrasDue) extraProducts.askAhead(...extraQueries())
  }

  /** Only a coupon that may still leave the order, or another quote for its sake, can change the price. */
  const isPriceFinal = () => {
    const { orderProcessed, userCouponId } = get().formData
    return Boolean(get().quotation.price) && !userCouponId && orderProcessed !== quotedForCoupons
  }

  /** Coupons from which the member may choose. The order can be paid without them, so nobody waits. */
  const offerCoupons = () =>
    runs.start('coupons', async (step) => {
      const { feeWeight, price } = get().quotation
      const reply = await step(api.queryUserCouponList({ weight: feeWeight, totalAmount: price }))
      if (!reply || isRefused(reply)) return
      patch({ coupons: reply.data ?? [] })
      areExtrasDue = false
    })

  /** Every quote of the form is asked for here. */
  const price = ({ atOnce = false } = {}) =>
    runs.start('price', async (step) => {
      const withExtras = areExtrasDue
      const extras = withExtras && get().formData.productId ? getOrderOtherInfo(step) : undefined
      extraProducts.forget()
      await Promise.all([extras, atOnce ? undefined : step(wait(pause))])
      await requestQuotation(step)
      if (!withExtras) return
      if (isPriceFinal()) return void offerCoupons()
      await loadUserCouponList(step)
      areExtrasDue = false
    })

  /** After the member has changed an amount, the tax option, the points or the coupon. */
  async function onUpdateAmountDetail() {
    needExtras()
    // A new address or route asks for its quote by itself, with the amounts as they are then.
    if (!runs.isRunning('address', 'route')) await price()
  }

  return {
    needExtras,
    askExtrasAhead,
    price,
    forgetQuote,
    onUpdateAmountDetail,
    /** An amount was typed whose field has not been left yet: the price does not hold it. */
    isPriceOutdated: () => quotedAmounts !== amounts(),
  }
}
