import { addition } from '@/base/decimal'
import { createPrefetcher } from '@/base/prefetcher'
import type { ApiResponse } from '@/services/response'
import type { RouteChoice, UserCoupon } from '@/services/mainApi/types'

import type { FormValues } from '../types'
import type { FormContext } from './context'
import type { Step } from './requestChains'
import { amountText, couponQuoteRequest, extraProductQuery, quotedForCoupons, quoteRequest } from './records'

/** Debounce of quotes in ms. */
const debounceMs = 500

/** Tax and insurance, which only some routes offer. `choice` is the form field with the member's selection. */
const services = [
  { productType: 3, id: 'taxProductId', choice: 'taxMode' },
  { productType: 4, id: 'compensationProductId', choice: 'compensationPrice' },
] as const

export function createPricing({ get, patch, edit, runs, api, wait }: FormContext) {
  // Whether the next quote also has to load tax products, insurance products and coupons. Stays `true` until they have
  // loaded, even if another change cancels the request.
  let areExtrasDue = false
  let quotedAmounts = ''

  // Loads tax and insurance products untranslated, since only their ids are needed.
  const extraProducts = createPrefetcher((query: RouteChoice) =>
    api.queryProducts(query, { untranslated: true }),
  )
  /** The route for which the product of each service was loaded. */
  const loadedFor: Partial<Record<(typeof services)[number]['id'], string>> = {}

  const amounts = (changes: Partial<FormValues> = {}) => {
    const { collectionPrice, compensationPrice, integral, taxMode, userCouponId } = {
      ...get().formData,
      ...changes,
    }
    const typed = [collectionPrice, compensationPrice].map(amountText)
    return JSON.stringify([...typed, integral, taxMode, userCouponId].map((amount) => amount || '0'))
  }

  const clearQuote = () => {
    patch({ quotation: {} })
    edit({ serviceProductId: '' })
  }

  async function loadService(step: Step, { productType, id }: (typeof services)[number]) {
    const query = extraProductQuery(get(), productType)
    const route = JSON.stringify({ ...query, memberOrderIdList: [] })
    const reply = await step(extraProducts.load(query))
    if (reply && reply.success !== false) {
      loadedFor[id] = route
      return patch({ [id]: reply.data?.[0]?.id ?? '' })
    }
    runs.fail('price')
    if (loadedFor[id] === route) return
    delete loadedFor[id]
    patch({ [id]: '' })
  }

  const loadServices = (step: Step) => Promise.all(services.map((service) => loadService(step, service)))

  /** Loads a quote. Returns whether there is one. */
  async function requestQuotation(step: Step): Promise<boolean> {
    const { formData, address } = get()
    const { cargoType, freightType, carrierCode, productId, userCouponId } = formData
    quotedAmounts = amounts()
    if (!cargoType || !freightType || !carrierCode || !productId || !address.id) {
      clearQuote()
      return false
    }
    let reply = await step(api.queryOrderPayAmountV2(quoteRequest(get())))
    if (reply && !reply.data && userCouponId) {
      // Members can't deselect a coupon, so an expired one must not leave the order without a price.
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
      clearQuote()
      return false
    }
    patch({ quotation: reply?.data ?? {} })
    if (reply?.data) edit({ serviceProductId: reply.data.serviceProductId })
    return Boolean(reply)
  }

  /** Stores the loaded coupons. After an error response, the selected coupon stays. */
  function applyCoupons(reply?: ApiResponse<UserCoupon[]>): UserCoupon[] | undefined {
    if (reply?.success === false) runs.fail('coupons')
    if (!reply || reply.success === false) return undefined
    const coupons = reply.data ?? []
    patch({ coupons })
    areExtrasDue = services.some(({ id }) => !loadedFor[id])
    return coupons
  }

  /** The minimum of a coupon applies to the amount before coupon and points are deducted. */
  function requestCoupons() {
    const { feeWeight, price, userCouponFee, integralFee } = get().quotation
    const totalAmount = addition(addition(price, userCouponFee), integralFee)
    return api.queryUserCouponList({ weight: feeWeight, totalAmount })
  }

  /** Removes the selected coupon if it doesn't fit weight and price. */
  async function updateCoupon(step: Step) {
    if (get().formData.orderProcessed === quotedForCoupons) {
      const reply = await step(api.queryOrderPayAmountV2(couponQuoteRequest(get())))
      if (reply?.data) patch({ quotation: reply.data })
    }
    const { userCouponId } = get().formData
    const [reply] = await Promise.all([
      step(requestCoupons()),
      // Without a selected coupon, the quote doesn't depend on the list of coupons, so both load in parallel.
      userCouponId ? undefined : requestQuotation(step),
    ])
    const coupons = applyCoupons(reply)
    if (!coupons || !userCouponId || coupons.some(({ id }) => String(id) === String(userCouponId))) return
    edit({ userCouponId: '' })
    await requestQuotation(step)
  }

  const requireExtras = () => {
    areExtrasDue = true
  }

  /** Prefetches the tax and insurance products, which don't depend on the selected shipping product. */
  const prefetchExtras = () => {
    if (!areExtrasDue) return
    extraProducts.prefetch(...services.map(({ productType }) => extraProductQuery(get(), productType)))
  }

  /** Whether the price is final, although the coupons are still loading. */
  const isPriceFinal = () => {
    const { orderProcessed, userCouponId } = get().formData
    return Boolean(get().quotation.price) && !userCouponId && orderProcessed !== quotedForCoupons
  }

  /** Loads the coupons to choose from. The order can be paid without waiting for them. */
  const loadCoupons = () =>
    runs.start('coupons', async (step) => void applyCoupons(await step(requestCoupons())))

  /** Loads a quote and, if due, services and coupons. All quotes of the form start here. */
  const loadPrice = ({ skipDebounce = false } = {}) =>
    runs.start('price', async (step) => {
      const withExtras = areExtrasDue
      const extras = withExtras && get().formData.productId ? loadServices(step) : undefined
      extraProducts.clear()
      await Promise.all([extras, skipDebounce ? undefined : step(wait(debounceMs))])
      // Loads the coupons after the quote, since their list depends on weight and price.
      if (!(await requestQuotation(step)) || !withExtras) return
      if (isPriceFinal()) void loadCoupons()
      else await updateCoupon(step)
    })

  /** Call after a change of an amount, the tax option, the points or the coupon. */
  async function onUpdateAmountDetail() {
    requireExtras()
    // While an address or a route is loading, loads no quote: another one follows anyway, with the current amounts.
    if (!runs.isRunning('address', 'route')) await loadPrice()
  }

  /** Whether the member has selected a service that the new route may not offer. */
  const isServiceUnchecked = () => services.some(({ id, choice }) => !loadedFor[id] && get().formData[choice])

  return {
    requireExtras,
    prefetchExtras,
    loadPrice,
    clearQuote,
    onUpdateAmountDetail,
    /** Whether the amounts have changed since the last quote. */
    isPriceOutdated: () => quotedAmounts !== amounts() || isServiceUnchecked(),
  }
}
