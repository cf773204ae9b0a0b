import { addition } from '@/base/decimal'
import { createPrefetcher } from '@/base/prefetcher'
import type { ApiResponse } from '@/services/response'
import type { RouteChoice, UserCoupon } from '@/services/mainApi/types'

import type { FormValues } from '../types'
import type { FormContext } from './context'
import type { Step } from './requestChains'
import { amountText, couponQuoteRequest, extraProductQuery, quotedForCoupons, quoteRequest } from './records'

/** Most quotes wait a moment for further changes. */
const pause = 500

/** What some routes offer, and the field by which the member takes it. */
const services = [
  { productType: 3, id: 'taxProductId', choice: 'taxMode' },
  { productType: 4, id: 'compensationProductId', choice: 'compensationPrice' },
] as const

export function createPricing({ get, patch, edit, runs, api, wait }: FormContext) {
  // The route's tax and insurance products and the coupons are not loaded for every quote. Once they are due,
  // they stay so until they are there, also when another change overtakes the one that needs them.
  let areExtrasDue = false
  let quotedAmounts = ''

  // Only their ids count: nobody reads their names.
  const extraProducts = createPrefetcher((query: RouteChoice) =>
    api.queryProducts(query, { untranslated: true }),
  )
  /** The route by which each service is known. */
  const knownBy: Partial<Record<(typeof services)[number]['id'], string>> = {}

  const amounts = (changes: Partial<FormValues> = {}) => {
    const { collectionPrice, compensationPrice, integral, taxMode, userCouponId } = {
      ...get().formData,
      ...changes,
    }
    const typed = [collectionPrice, compensationPrice].map(amountText)
    return JSON.stringify([...typed, integral, taxMode, userCouponId].map((amount) => amount || '0'))
  }

  const forgetQuote = () => {
    patch({ quotation: {} })
    edit({ serviceProductId: '' })
  }

  async function loadService(step: Step, { productType, id }: (typeof services)[number]) {
    const query = extraProductQuery(get(), productType)
    const route = JSON.stringify({ ...query, memberOrderIdList: [] })
    const reply = await step(extraProducts.ask(query))
    if (reply && reply.success !== false) {
      knownBy[id] = route
      return patch({ [id]: reply.data?.[0]?.id ?? '' })
    }
    runs.fail('price')
    if (knownBy[id] === route) return
    delete knownBy[id]
    patch({ [id]: '' })
  }

  const getOrderOtherInfo = (step: Step) => Promise.all(services.map((service) => loadService(step, service)))

  /** Whether there is a quote now. */
  async function requestQuotation(step: Step): Promise<boolean> {
    const { formData, address } = get()
    const { cargoType, freightType, carrierCode, productId, userCouponId } = formData
    quotedAmounts = amounts()
    if (!cargoType || !freightType || !carrierCode || !productId || !address.id) {
      forgetQuote()
      return false
    }
    let reply = await step(api.queryOrderPayAmountV2(quoteRequest(get())))
    if (reply && !reply.data && userCouponId) {
      // Members cannot take a coupon off again: one that has run out must not keep the order from its price.
      const withoutCoupon = { userCouponId: '' }
      const amountsWithout = amounts(withoutCoupon)
      const other = await step(api.queryOrderPayAmountV2({ ...quoteRequest(get()), ...withoutCoupon }))
      if (other?.data) {
        reply = other
        edit(withoutCoupon)
        quotedAmounts = amountsWithout
      }
    }
    if (reply && !reply.data) {
      runs.fail('price')
      forgetQuote()
      return false
    }
    patch({ quotation: reply?.data ?? {} })
    if (reply?.data) edit({ serviceProductId: reply.data.serviceProductId })
    return Boolean(reply)
  }

  /** What the back end refuses to tell is not known: no coupon leaves the order for that. */
  function holdCoupons(reply?: ApiResponse<UserCoupon[]>): UserCoupon[] | undefined {
    if (reply?.success === false) runs.fail('coupons')
    if (!reply || reply.success === false) return undefined
    const coupons = reply.data ?? []
    patch({ coupons })
    areExtrasDue = services.some(({ id }) => !knownBy[id])
    return coupons
  }

  /** A coupon asks for an amount that holds before it has lowered it itself, and whatever points take off as well. */
  function askCoupons() {
    const { feeWeight, price, userCouponFee, integralFee } = get().quotation
    const totalAmount = addition(addition(price, userCouponFee), integralFee)
    return api.queryUserCouponList({ weight: feeWeight, totalAmount })
  }

  /** A coupon that no longer suits weight and price leaves the order. */
  async function loadUserCouponList(step: Step) {
    if (get().formData.orderProcessed === quotedForCoupons) {
      const reply = await step(api.queryOrderPayAmountV2(couponQuoteRequest(get())))
      if (reply?.data) patch({ quotation: reply.data })
    }
    const { userCouponId } = get().formData
    const [reply] = await Promise.all([
      step(askCoupons()),
      // Without a coupon, the quote that follows is the same whatever the list holds.
      userCouponId ? undefined : requestQuotation(step),
    ])
    const coupons = holdCoupons(reply)
    if (!coupons || !userCouponId || coupons.some(({ id }) => String(id) === String(userCouponId))) return
    edit({ userCouponId: '' })
    await requestQuotation(step)
  }

  const needExtras = () => {
    areExtrasDue = true
  }

  /** Their query needs the names of the route, but not its product. */
  const askExtrasAhead = () => {
    if (!areExtrasDue) return
    extraProducts.askAhead(...services.map(({ productType }) => extraProductQuery(get(), productType)))
  }

  /** Only a coupon that may still leave the order, or another quote for its sake, can change the price. */
  const isPriceFinal = () => {
    const { orderProcessed, userCouponId } = get().formData
    return Boolean(get().quotation.price) && !userCouponId && orderProcessed !== quotedForCoupons
  }

  /** Coupons from which the member may choose. The order can be paid without them, so nobody waits. */
  const offerCoupons = () => runs.start('coupons', async (step) => void holdCoupons(await step(askCoupons())))

  /** Every quote of the form is asked for here. */
  const price = ({ atOnce = false } = {}) =>
    runs.start('price', async (step) => {
      const withExtras = areExtrasDue
      const extras = withExtras && get().formData.productId ? getOrderOtherInfo(step) : undefined
      extraProducts.forget()
      await Promise.all([extras, atOnce ? undefined : step(wait(pause))])
      // Which coupons suit an order depends on its weight and price.
      if (!(await requestQuotation(step)) || !withExtras) return
      if (isPriceFinal()) void offerCoupons()
      else await loadUserCouponList(step)
    })

  /** After the member has changed an amount, the tax option, the points or the coupon. */
  async function onUpdateAmountDetail() {
    needExtras()
    // A new address or route asks for its quote by itself, with the amounts as they are then.
    if (!runs.isRunning('address', 'route')) await price()
  }

  /** The member has chosen a service, and nobody knows whether his new route offers it. */
  const isServiceUnknown = () => services.some(({ id, choice }) => !knownBy[id] && get().formData[choice])

  return {
    needExtras,
    askExtrasAhead,
    price,
    forgetQuote,
    onUpdateAmountDetail,
    /** An amount was typed that the price does not hold. */
    isPriceOutdated: () => quotedAmounts !== amounts() || isServiceUnknown(),
  }
}
