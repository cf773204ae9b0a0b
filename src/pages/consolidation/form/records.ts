/*
 * Reads a snapshot of the form state and returns new plain objects; nothing here changes the state
 * or sends a request. The route goes out as names, which are looked up by code in the option lists
 * of the state, so those lists have to be loaded before a builder reads them. The narrower queries
 * fetch options, services and products, and the quote and order builders then combine the
 * selections with the address and parcels. Small shared helpers for ids, weights, pay type and
 * optional services keep the values consistent between a quote and the order that follows it.
 */
import { addition, formatKg, limitDecimal, multiplication } from '@/base/decimal'
import { payFirst } from '@/pages/parcels/shippingOrder'
import type {
  Amount,
  CreateOrderData,
  Id,
  MemberPackage,
  QuoteRequest,
  RouteChoice,
} from '@/services/mainApi/types'

import type { FormState, RouteOption } from '../types'

// Converts the state of the form to requests.

export const getMemberOrderIdList = (parcels: MemberPackage[]): Id[] => [
  ...new Set(parcels.map(({ id }) => id)),
]

/**
 * The first option with this exact value wins. A code that isn't in the list is returned as it is,
 * so callers get a string even before the options have loaded.
 */
export const getLabel = (options: RouteOption[], value: string): string =>
  options.find((option) => option.value === value)?.label ?? value

/**
 * `|| 0` turns a missing or non-numeric weight into 0; otherwise one NaN would spoil the whole
 * sum. Parcels weighing '1.5', undefined and '2' add up to 3.5, and an empty list gives 0.
 */
export const grossWeight = (parcels: MemberPackage[]): number =>
  parcels.reduce((sum, parcel) => addition(sum, Number(parcel.grossWeight) || 0), 0)

/**
 * For display only. shownWeight passes '0' instead of the dashes because its text goes into a
 * multiplication.
 */
export const weightText = (parcels: MemberPackage[]) => formatKg(grossWeight(parcels), '--.--')

/** Total weight in grams, rounded to 10 g as on screen. */
const shownWeight = (parcels: MemberPackage[]) => multiplication(formatKg(grossWeight(parcels), '0'), 1000)

/**
 * Only the presence of a site code counts; undefined and an empty string both mean delivery to the
 * address.
 */
export const isPickup = ({ address }: FormState) => Boolean(address.ztAddrSiteCode)

/**
 * Every value other than `payFirst` gives 0. The quotes and the order share this mapping, so they
 * agree on the pay type.
 */
const payTypeOf = (orderProcessed: number) => (orderProcessed === payFirst ? 1 : 0)

/** The names of the selected cargo type, freight type and carrier. The back end finds products by these names. */
export function routeNames({ formData, cargoTypes, freightTypes, carriers }: FormState): string[] {
  // The order is part of the contract: callers destructure by position, and the carrier query
  // takes the first two entries.
  return [
    getLabel(cargoTypes, formData.cargoType),
    getLabel(freightTypes, formData.freightType),
    getLabel(carriers, formData.carrierCode),
  ]
}

/** Query for the options of the next level of the route, below the selected names. */
export function routeQuery(state: FormState, [level2, level3]: string[] = []): RouteChoice {
  // The number of names decides which level is queried: none asks for cargo types, one for freight
  // types, two for carriers.
  const { address, parcels } = state
  // Spreading `false` adds no key, so an unselected level is absent from the query. An empty name
  // is still sent, because the check is for undefined.
  return {
    level1: address.country,
    ...(level2 !== undefined && { level2 }),
    ...(level3 !== undefined && { level3 }),
    memberOrderIdList: getMemberOrderIdList(parcels),
    ztAddrSiteCode: address.ztAddrSiteCode,
    ...(isPickup(state) && { productType: '2' }),
    province: address.province,
    city: address.city,
    district: address.district,
  }
}

/**
 * Expects all three names, unlike routeQuery. They are passed in because a logistic service brings
 * its own names, which needn't come from the option lists.
 */
export function productQuery(state: FormState, [level2, level3, level4]: string[]): RouteChoice {
  const { address, parcels } = state
  return {
    level1: address.country,
    level2,
    level3,
    level4,
    ...(isPickup(state) && { productType: '2' }),
    memberOrderIdList: getMemberOrderIdList(parcels),
    province: address.province,
    city: address.city,
    district: address.district,
  }
}

/**
 * The weight is in grams, so 1.23 kg is sent as 1230. The warehouse is that of the first parcel,
 * or undefined if there are no parcels. Paging fields are later merged into `param`, so the
 * nesting matters.
 */
export const serviceQuery = (state: FormState) => ({
  param: {
    weight: shownWeight(state.parcels),
    ztFlag: isPickup(state),
    country: state.address.country,
    warehouseCode: state.parcels[0]?.warehouseCode,
  },
})

/** Query for the tax (3) or insurance (4) products of the selected route. */
export function extraProductQuery(state: FormState, productType: 3 | 4): RouteChoice {
  // The names come from the current selections, so call this only once the route is set in the
  // state.
  const [level2, level3, level4] = routeNames(state)
  return {
    level1: state.address.country,
    level2,
    level3,
    level4,
    productType,
    memberOrderIdList: getMemberOrderIdList(state.parcels),
  }
}

/** Normalises a typed amount. Empty string if it is invalid; the form keeps what was typed. */
export const amountText = (typed: string) => String(limitDecimal(typed) ?? '')

/** Returns the tax option and the insured amount, each only if the route offers the service. */
const servicesOf = ({ formData, taxProductId, compensationProductId }: FormState) =>
  ({
    taxMode: taxProductId ? formData.taxMode : '',
    compensationPrice: compensationProductId ? amountText(formData.compensationPrice) : '',
  }) satisfies CreateOrderData

/**
 * Sends each selection as code and name. An empty or invalid collection price becomes null, while
 * the text '0' is kept because it is a non-empty string.
 */
export function quoteRequest(state: FormState): QuoteRequest {
  const { formData, address, parcels } = state
  const [cargoTypeName, freightTypeName, carrierName] = routeNames(state)
  return {
    memberOrderIdList: getMemberOrderIdList(parcels),
    country: address.country,
    province: address.province,
    city: address.city,
    town: address.district,
    address: address.detailAddress,
    cargoType: formData.cargoType,
    cargoTypeName,
    freightType: formData.freightType,
    freightTypeName,
    carrierCode: formData.carrierCode,
    carrierName,
    productId: formData.productId,
    serviceProductId: formData.serviceProductId,
    orderProcessed: formData.orderProcessed,
    payType: payTypeOf(formData.orderProcessed),
    customerAddressId: address.id,
    userCouponId: formData.userCouponId,
    collectionPrice: amountText(formData.collectionPrice) || null,
    ...servicesOf(state),
    compensationProductId: state.compensationProductId,
    taxProductId: state.taxProductId,
    integral: formData.integral,
  }
}

/** `orderProcessed` of orders that need a second quote for their coupons. */
export const quotedForCoupons = 400

export function couponQuoteRequest(state: FormState): QuoteRequest {
  const { formData, address } = state
  // Taken apart instead of spread, because an empty insured amount must become null here while the
  // tax option keeps its empty string.
  const { taxMode, compensationPrice } = servicesOf(state)
  return {
    country: address.country,
    province: address.province,
    city: address.city,
    town: address.district,
    address: address.detailAddress,
    cargoType: formData.cargoType,
    freightType: formData.freightType,
    orderProcessed: formData.orderProcessed,
    carrierCode: formData.carrierCode,
    payType: payTypeOf(formData.orderProcessed),
    productId: formData.productId,
    taxProductId: state.taxProductId,
    compensationProductId: state.compensationProductId,
    compensationPrice: (compensationPrice || null) as Amount,
    taxMode,
    orderCode: null,
    memberOrderIdList: getMemberOrderIdList(state.parcels),
    collectionPrice: amountText(formData.collectionPrice) || null,
    userCouponId: (formData.userCouponId || null) as Id,
    integral: (formData.integral || null) as Amount,
  }
}

/**
 * The form values are spread first so that later keys replace them. `cargoType` is a code in the
 * form but a name in the order: code 'A' labelled 'General' becomes cargoTypeCode 'A' and
 * cargoType 'General'. Freight type works the same way.
 */
export function orderRecord(state: FormState): CreateOrderData {
  const { formData, address, parcels, products } = state
  const [cargoType, freightType, carrierName] = routeNames(state)
  // servicesOf has to stay after the form values, or a tax option or insured amount that the route
  // doesn't offer would be ordered. Empty declaration fields fall back to the address. The total
  // weight is the plain sum in kilograms, not the rounded grams of serviceQuery.
  return {
    ...formData,
    payType: payTypeOf(formData.orderProcessed),
    productName: products.find(({ id }) => id === formData.productId)?.productName ?? '',
    cargoTypeCode: formData.cargoType,
    cargoType,
    freightTypeCode: formData.freightType,
    freightType,
    carrierName,
    currentLogisticServiceDataItemCode: state.logisticService?.code,
    memberOrderIdList: getMemberOrderIdList(parcels),
    packages: parcels,
    totalWeight: grossWeight(parcels),
    price: state.quotation.price,
    addressId: address.id,
    customerAddressId: address.id,
    siteCode: address.ztAddrSiteCode,
    name: address.userRealname,
    mobile: address.userMobile,
    country: address.country,
    province: address.province,
    city: address.city,
    town: address.district,
    address: address.detailAddress,
    zipCode: address.postCode,
    cardNo: address.cardNo,
    cardType: address.cardType,
    declarationName: formData.declarationName || address.userRealname,
    declarationMobilePhone: formData.declarationMobilePhone || address.userMobile,
    declarationCardNo: formData.declarationCardNo || address.cardNo,
    declarationTelephone: formData.declarationTelephone || address.userMobile,
    declarationZipCode: formData.declarationZipCode || address.postCode,
    declarationAddress: formData.declarationAddress || address.detailAddress,
    declarationCurrencyCode: state.declareDefaultInfo.declarationCurrencyCode,
    collectionPrice: amountText(formData.collectionPrice),
    ...servicesOf(state),
  }
}
