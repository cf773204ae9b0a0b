/*
 * Turns a route, a list of parcels and the customer's choices into a full price breakdown. Control
 * runs through quote: it settles the charged weight, has priceOf look up the freight, and adds
 * tax, insurance, surcharges, advances and storage rent to a total. The coupon comes off that
 * total first, and points can then cover no more than what is left. The database supplies the
 * exchange rate, the coupon and the member's points, and the result also carries JSON strings that
 * itemise the freight and the oversize fees.
 */
import {
  addition,
  division,
  formatDecimalToNumber,
  multiplication,
  subtraction,
  type Amount,
} from '../src/base/decimal'
import { currencyRate } from './currency'
import type { Db } from './db'
import { couponFor, fundOf } from './features/funds'
import { daysInStorage, freeStorageDays, type Parcel } from './features/parcels'
import type { ShippingRoute } from './seeds/routes'

// The price of shipping. All amounts are in the shop's currency and exact to the cent.

const islands = ['澎湖縣', '金門縣', '連江縣']
const islandSurcharge = 100
const taxRate = 0.05
const insuranceRate = 0.02
const rentPerDay = 2
const weightLimit = 20_000
const lengthLimit = 120
const overweightFee = 200
const overlengthFee = 150
/**
 * This label gives kilograms, while throwWeightOf works in grams and so divides by 6 instead of
 * 6000. A parcel of 30 × 20 × 10 has volume 6000, which makes 1000 g.
 */
const throwWeightFormula = '长×宽×高÷6000'

const cents = (amount: Amount) => formatDecimalToNumber(amount)
/**
 * Starts from 0, so an empty list gives 0.
 */
const sum = <Entry>(list: Entry[], amountOf: (entry: Entry) => Amount) =>
  list.reduce((total, entry) => addition(total, amountOf(entry)), 0)

/** Weight in grams, rounded up to the next half kilogram. */
export const chargedWeight = (grams: number) => Math.ceil(grams / 500) * 500

/**
 * Bands include their lower limit and exclude their upper one, so a weight on a boundary belongs
 * to the heavier band. A band without maxWeight has no upper end. If no band fits, the freight is
 * 0 and no error is raised.
 */
export function priceOf({ bands }: ShippingRoute, grams: number): number {
  const kilograms = division(grams, 1000) as number
  const band = bands.find(
    ({ minWeight, maxWeight }) => kilograms >= minWeight && (!maxWeight || kilograms < maxWeight),
  )
  if (!band) return 0
  // The price type decides what the band price is multiplied by. For 1500 g at price 30, type 0
  // counts 1.5 kilograms (45), type 2 counts 15 steps of 100 g (450), and type 3 counts 3 half
  // kilograms (90). Other types charge the band price once (30).
  const units =
    { 0: kilograms, 2: multiplication(kilograms, 10), 3: multiplication(kilograms, 2) }[band.priceType] ?? 1
  return cents(multiplication(units, band.price))
}

/** Volumetric weight in grams. */
const throwWeightOf = ({ length, width, height }: Parcel) =>
  Math.round((Number(length ?? 0) * Number(width ?? 0) * Number(height ?? 0)) / 6)

const sizesOf = (parcel: Parcel) => ({
  length: parcel.length,
  width: parcel.width,
  height: parcel.height,
  grossWeight: parcel.grossWeight,
  throwWeight: throwWeightOf(parcel),
  throwWeightFormula,
})

/**
 * The fee is flat per parcel, however far the parcel is over the limit: two overweight parcels
 * cost 2 × 200 = 400.
 */
function overAmount(productName: string, parcels: Parcel[], fee: number) {
  const amount = parcels.length * fee
  const packageItemList = parcels.map((parcel) => ({
    waybillNo: parcel.firstWaybillNo,
    ...sizesOf(parcel),
    overAmount: fee,
  }))
  // Without such parcels the detail is still valid JSON, with an empty list rather than an entry
  // of 0.
  const detailList = parcels.length ? [{ productName, overAmount: amount, packageItemList }] : []
  return { amount, detail: JSON.stringify({ detailList }) }
}

interface QuoteOptions {
  province?: string
  taxMode?: string
  compensationPrice?: Amount
  userCouponId?: Amount
  integral?: Amount
  /** Weight in grams, if the warehouse has already packed the order. */
  packedWeight?: number
  /** Coupon and points that the order already uses. */
  used?: { userCouponId?: Amount; integral?: Amount }
}

/** Calculates the price: freight by weight plus services and surcharges, minus coupon and points. */
export function quote(
  db: Db,
  memberId: number,
  route: ShippingRoute,
  parcels: Parcel[],
  options: QuoteOptions,
) {
  const { productName } = route
  const totalWeight = parcels.reduce((grams, { grossWeight }) => grams + Number(grossWeight ?? 0), 0)
  const throwWeight = parcels.reduce((grams, parcel) => grams + throwWeightOf(parcel), 0)
  // A packed weight replaces the sum of the parcels, but the volumetric weight still counts if it
  // is larger. Rounding happens once, on the total: 1200 g actual and 1600 g volumetric are
  // charged as 2000 g.
  const feeWeight = chargedWeight(Math.max(options.packedWeight ?? totalWeight, throwWeight))
  const freightAmount = priceOf(route, feeWeight)

  // Tax applies to the freight alone, and only for the string '1'.
  const taxPremiumAmount = options.taxMode === '1' ? cents(multiplication(freightAmount, taxRate)) : 0
  const compensationPremiumAmount = cents(multiplication(options.compensationPrice || 0, insuranceRate))
  const isIsland = islands.includes(options.province ?? '')
  const destDivisionAmount = isIsland ? islandSurcharge : 0

  const advances = sum(parcels, ({ advanceAmount }) => advanceAmount)
  // Advances are summed in yuan and converted once, so rounding to cents doesn't add up over the
  // parcels.
  const packageAdvanceAmount = cents(
    multiplication(advances, currencyRate(db, 'CNY', db.shop.defaultCurrencyCode)),
  )
  // The lower bound of 0 keeps a parcel that is still within its free days from reducing the rent
  // of the others.
  const packageWarehouseRentalAmount = sum(
    parcels,
    (parcel) => Math.max(0, daysInStorage(parcel) - freeStorageDays) * rentPerDay,
  )
  const packageAmount = addition(packageAdvanceAmount, packageWarehouseRentalAmount)

  // A parcel at exactly the limit is free, and so is one without a weight, since NaN > limit is
  // false. The length check below works the same way, and a parcel over both limits pays both
  // fees.
  const overweight = overAmount(
    productName,
    parcels.filter((one) => Number(one.grossWeight) > weightLimit),
    overweightFee,
  )
  const overlength = overAmount(
    productName,
    parcels.filter((one) => Number(one.length) > lengthLimit),
    overlengthFee,
  )

  const totalAmount = sum(
    [
      freightAmount,
      taxPremiumAmount,
      compensationPremiumAmount,
      destDivisionAmount,
      packageAmount,
      overweight.amount,
      overlength.amount,
    ],
    (amount) => amount,
  )
  const coupon = couponFor(db, memberId, options, feeWeight, totalAmount)
  // The coupon is capped at the total, so the price can't fall below 0.
  const userCouponFee = coupon ? Math.min(Number(coupon.money), totalAmount) : 0
  const afterCoupon = subtraction(totalAmount, userCouponFee)
  // When an order is priced again, the limit is the points it already uses, not the member's
  // current balance.
  const points = options.used ? Number(options.used.integral || 0) : fundOf(db, memberId).integral
  // Takes the smallest of the points requested, available and still payable, and at least 0. With
  // a total of 500, a coupon of 60, 1000 points requested and 300 available, 300 points are used
  // and the price is 140.
  const integralFee = Math.max(0, Math.min(Number(options.integral || 0), points, afterCoupon))

  return {
    price: subtraction(afterCoupon, integralFee),
    totalAmount,
    feeWeight,
    productId: route.id,
    serviceProductId: route.id,
    itemCustomsCodeModel: route.needsCustomsCode ? 1 : 0,
    freightAmount,
    freightFeeDetail: JSON.stringify([
      {
        productName,
        freightFee: freightAmount,
        feeWeight,
        waybillNoList: parcels.map(({ firstWaybillNo }) => firstWaybillNo),
        feeCalModeName: '按重量计费',
        feeCalStrategyName: '实际重量与体积重量取大',
        totalWeight,
        calcFeeThrowWeight: throwWeight,
        payFlag: false,
        memberPackageList: parcels.map((parcel) => ({
          firstWaybillNo: parcel.firstWaybillNo,
          volume: throwWeightOf(parcel) * 6,
          calcFeeThrowWeight: throwWeightOf(parcel),
          ...sizesOf(parcel),
        })),
      },
    ]),
    destDivisionName: isIsland ? options.province : '',
    destDivisionAmount,
    customerAddressSurchargeFeeRemark: isIsland ? '离岛地区加收派送费' : '',
    taxPremiumAmount,
    compensationPremiumAmount,
    packageAmount,
    packageAdvanceAmount,
    packageWarehouseRentalAmount,
    advanceAmount: 0,
    overweightAmount: overweight.amount,
    overweightAmountDetail: overweight.detail,
    overlengthAmount: overlength.amount,
    overlengthAmountDetail: overlength.detail,
    overmaterialAmount: 0,
    overmaterialAmountDetail: '',
    systemServiceAmount: 0,
    packingAmount: 0,
    tailFreightAmount: 0,
    surchargeAmount: 0,
    userCouponName: userCouponFee ? coupon?.name : '',
    userCouponFee,
    integralFee,
  }
}

export type Quote = ReturnType<typeof quote>
