import { advanceTime } from '@/base/fakeTimers'
import { seededRandom, findFailures } from '@/base/randomCases'
import { initLanguage } from '@/i18n/language'
import type { CreateOrderData, QuoteRequest, RouteChoice } from '@/services/mainApi/types'
import type { RequestOptions } from '@/services/operation'

import { createConsolidationForm, type FormOptions } from './controller'

// Random tests of the consolidation form without its views. Responses arrive in any order, and some requests fail once.
// Every order must contain what the member has selected, at the price that belongs to it.
// In the log of a failed case, each step shows what orders must contain from then on: `{productId:AIR 2}`.

jest.useFakeTimers()
jest.spyOn(console, 'warn').mockImplementation()
beforeAll(() => initLanguage('en'))

/** Something that the member can do: what orders must contain afterwards, and the call to the form. */
type Offer = [CreateOrderData, () => unknown]

/** Time in ms after which everything has loaded. */
const longWait = 60_000

const parcels = [1, 2, 3, 4, 5].map((id) => ({ id, itemTypeName: 'PH' }))
/** The ids consist of cargo type, freight type, carrier and a number. */
const products = ['PH AIR C1', 'PH AIR C2', 'PH SEA C1', 'PH SEA C2', 'TH AIR C1', 'TH SEA C2']
  .flatMap((route) => [`${route} 1`, `${route} 2`])
  .map((id) => ({ id, productName: id }))
const services = ['AIR', 'SEA'].map((code) => {
  const names = { cargoTypeName: 'PH', freightTypeName: code, carrierName: 'C1' }
  return { id: code, code, cargoTypeCode: 'PH', freightTypeCode: code, carrierCode: 'C1', ...names }
})
const goods = { declarationItemName: '鞋', declarationItemQt: '1', declarationItemPrice: '1' }
const typed = [{ declarationName: 'N3' }, { integral: '100' }, { compensationPrice: '1000' }]
const extras = [...typed, { userCouponId: 3 }, { taxMode: '1' }, { taxMode: '0' }, { orderProcessed: 400 }]
/** The levels of a route. A selection resets the levels after it. */
const levels = ['cargoTypeCode', 'freightTypeCode', 'carrierCode', 'productId'] as const
const anyFrom = (level: number) => Object.fromEntries(levels.slice(level).map((field) => [field, undefined]))
/** For changes of the parcels or the address, which may lead to any route. A new address also resets `noExtras`. */
const anyRoute = anyFrom(0)
const noExtras = { integral: '', userCouponId: '', compensationPrice: '' }

/**
 * Returns the products available for these parcels. The first product of a route needs an even number of parcels,
 * carrier C2 at least 3 parcels, and cargo type TH 4.
 */
function offered({ memberOrderIdList: { length } = [] }: Pick<CreateOrderData, 'memberOrderIdList'>) {
  const minParcels = (id: string) => (id.startsWith('TH') ? 4 : id.includes('C2') ? 3 : 0)
  return products.filter(({ id }) => length >= minParcels(id) && (id.endsWith('2') || length % 2 === 0))
}

function routeOf(productId: CreateOrderData['productId']) {
  const [cargoTypeCode, freightTypeCode, carrierCode] = String(productId).split(' ')
  return { cargoTypeCode, freightTypeCode, carrierCode, productId }
}

/** Removes the selections that aren't available for the parcels of an order. */
function withoutUnavailable(wanted: CreateOrderData, order: CreateOrderData) {
  const routes = offered(order).map(({ id }) => routeOf(id))
  const isOffered = (fields: readonly (typeof levels)[number][]) =>
    routes.some((route) => fields.every((field) => [undefined, route[field]].includes(wanted[field])))
  const unavailable = levels.findIndex((_, level) => !isOffered(levels.slice(0, level + 1)))
  return unavailable < 0 ? wanted : { ...wanted, ...anyFrom(unavailable) }
}

/** Every selection changes the price. */
function priceOf({ memberOrderIdList = [], productId, ...record }: QuoteRequest) {
  const freight = 10_000 + 5000 * products.findIndex(({ id }) => id === productId)
  const services = Number(record.taxMode) + Number(record.compensationPrice)
  return memberOrderIdList.length * freight + services - Number(record.userCouponId) - Number(record.integral)
}

const later = (ms: number) => new Promise<void>((resolve) => setTimeout(resolve, ms))

/**
 * Plays one random case. Even seeds have a shop with logistics services. Leaving out a step doesn't change the others.
 */
async function play(seed: number, steps: number[]) {
  const hasServices = seed % 2 === 0
  const began = Date.now()
  const log: string[] = []
  const note = (text: string) => log.push(`${((Date.now() - began) / 1000).toFixed(3).padStart(8)}  ${text}`)
  let breach = ''
  function must(isSo: boolean, rule: string, otherwise = '') {
    if (isSo || breach) return
    breach = rule
    note(`!! ${rule}${otherwise}`)
  }

  let userMobile = '1'
  const addressOf = (id: number) => ({
    id,
    country: id === 1 ? 'TW' : 'JP',
    userRealname: `N${id}`,
    userMobile,
  })
  const answers: Record<string, (query: RouteChoice & QuoteRequest & { param?: any }) => unknown> = {
    getSettlementDestCountryConfig: ({ param }) => ({
      declarationInfoRule: JSON.stringify({ disabledAutoSelectedProduct: param.country === 'JP' }),
    }),
    getDefaultAddr: () => addressOf(1),
    getAddressPageList: () => ({ dataList: [1, 2].map(addressOf), totalRecord: 2 }),
    queryOrderProcessedList: () => [{ code: 300 }, { code: 400 }],
    customerVerify: () => ({ isSuc: true }),
    queryCurrentShopCurrency: () => ({ defaultCurrencySymbol: 'NT$' }),
    queryUserIntegral: () => ({ integral: 500 }),
    queryUserCouponList: () => [{ id: 3 }],
    // One service per page.
    logisticServiceQueryPageList: ({ param: { pageNum = 1 } }) => ({
      dataList: services.slice(pageNum - 1, pageNum),
      totalRecord: services.length,
    }),
    // The form selects the first option by default. It changes with each removed parcel.
    querySelectList({ level2, level3, ...query }) {
      const names = [level2, level3].filter(Boolean)
      const below = offered(query).filter(({ id }) => id.startsWith(names.join(' ')))
      const codes = [...new Set(below.map(({ id }) => id.split(' ')[names.length]))]
      if (query.memberOrderIdList!.length % 2 === 0) codes.reverse()
      return codes.map((code) => ({ attrValue: code, userDef1: code }))
    },
    queryProducts: ({ productType, level2, level3, level4, ...query }) =>
      productType
        ? [{ id: productType }]
        : offered(query).filter(({ id }) => id.startsWith([level2, level3, level4].join(' '))),
    queryOrderPayAmountV2: (query) => ({ productId: query.productId, price: priceOf(query) }),
  }
  const ask = (name: string) => async (query: RouteChoice & QuoteRequest, how?: RequestOptions) => {
    const dice = seededRandom(`${seed} ${name} ${JSON.stringify(query)} ${how?.reload}`)
    const data = answers[name]?.(query)
    await later(dice() * (dice() < 0.9 ? 800 : 8000))
    const luck = how?.reload ? 1 : dice()
    if (luck < 0.05) throw new Error('failed')
    return luck < 0.1 ? { success: false } : { success: true, data }
  }
  const api = new Proxy({} as FormOptions['api'], { get: (_, name: string) => ask(name) })
  const shop = { api, usesLogisticServices: hasServices }
  const form = createConsolidationForm({ ...shop, parcels, wait: later, alert() {}, fail() {} })

  let wanted: CreateOrderData = { addressId: 1 }
  function choose([says, take]: Offer) {
    note(JSON.stringify(says).replaceAll('"', ''))
    wanted = { ...wanted, ...says }
    take()
  }

  /** The options of the three pickers. */
  function pickerOffers(): Offer[][] {
    const { cargoTypes, freightTypes, carriers } = form.get()
    const pickers = [
      [cargoTypes, form.onCargoTypePickerChange],
      [freightTypes, form.onFreightTypePickerChange],
      [carriers, form.onCarrierCodePickerChange],
    ] as const
    return pickers.map(([options, change], level) =>
      options.map(({ value }) => [{ ...anyFrom(level), [levels[level]]: value }, () => change(value)]),
    )
  }

  function order() {
    // Members fill in the first empty picker.
    const { formData, isLoading } = form.get()
    const empty = [formData.cargoType, formData.freightType, formData.carrierCode].indexOf('')
    const [option] = pickerOffers()[empty] ?? []
    if (option && !isLoading) choose(option)
    const record = form.onNextBtnClick()
    if (!record) return false
    const route = routeOf(record.productId)
    const service = hasServices ? { currentLogisticServiceDataItemCode: route.freightTypeCode } : {}
    const own = { ...route, ...service, productName: record.productId, price: priceOf(record) }
    const isOffered = offered(record).some(({ id }) => id === record.productId)
    must(isOffered, 'A product is ordered that these parcels cannot have')
    wanted = withoutUnavailable(wanted, record)
    for (const [field, value] of [own, wanted].flatMap(Object.entries)) {
      const said = record[field as keyof CreateOrderData]
      must(value === undefined || String(said) === String(value), field, ` is ${said}, not ${value}`)
    }
    // The member has seen this route, so it must not change by itself.
    wanted = { ...wanted, ...route }
    return true
  }

  /** Returns everything that the member can do at the moment. */
  function offers(): Offer[][] {
    const { formData, address, logisticService, products, declareDefaultInfo, ...state } = form.get()
    // In Japan nothing is selected automatically: the member's selections stay as long as the parcels allow them.
    const keepsRoute =
      !hasServices && address.country === 'JP' && declareDefaultInfo.disabledAutoSelectedProduct
    const isProductKept = keepsRoute && String(wanted.productId).endsWith('2')
    const routeAfterRemoval = keepsRoute ? (isProductKept ? {} : anyFrom(3)) : anyRoute
    const [, ...others] = state.parcels.map(({ id }) => id)
    const ticks = products.map(({ id }): Offer => [{ productId: id }, () => form.onProductPickerChange(id)])
    // Members select a product if none is selected.
    if (products.length && !formData.productId) return [ticks]
    return [
      extras.map((extra) => [extra, () => [form.onUpdateFormData(extra), form.onLeaveAmount()]]),
      ticks,
      ...(hasServices ? [] : pickerOffers()),
      (logisticService ? services : []).map((service) => [
        { ...anyRoute, freightTypeCode: service.code },
        () => form.onLogisticItemClick(service),
      ]),
      others.length
        ? [[{ ...routeAfterRemoval, memberOrderIdList: others }, () => form.onDeleteItem(0)]]
        : [],
      [1, 2].map((id) => [
        { ...anyRoute, ...noExtras, addressId: id, declarationName: `N${id}`, mobile: userMobile },
        () => form.onSelectAddressSuccess(addressOf(id)),
      ]),
      // The address is edited on another device.
      address.id ? [[{ mobile: `${userMobile}1` }, () => [(userMobile += '1'), form.comeBack()]]] : [],
    ]
  }

  note(`opens the form of a ${hasServices ? 'shop with logistics services' : 'usual shop'}`)
  void form.initializeData()
  form.onUpdateFormData(goods)
  for (const step of steps) {
    const dice = seededRandom(`${seed} ${step}`)
    const pick = <One>(list: One[]) => list[Math.floor(dice() * list.length)]
    choose(pick(pick(offers().filter(({ length }) => length))))
    await advanceTime(dice() < 0.8 ? dice() * 2000 : longWait)
    order()
  }
  // Up to three pickers may be empty.
  for (let tries = 0; tries < 4; tries++) {
    await advanceTime(longWait)
    if (order()) break
  }
  await advanceTime(longWait)
  must(order(), 'Nothing can be ordered')
  return { breach, log }
}

async function shorten(seed: number, steps: number[], breach: string) {
  for (const step of steps) {
    const fewer = steps.filter((one) => one !== step)
    if ((await play(seed, fewer)).breach === breach) steps = fewer
  }
  return (await play(seed, steps)).log
}

test('orders contain what the member has selected, at the price that belongs to it', async () => {
  const steps = Array.from({ length: 14 }, (_, step) => step)
  const failures = await findFailures(async (seed) => {
    const { breach } = await play(seed, steps)
    if (!breach) return
    return { kind: `${breach} ${seed % 2}`, shorten: () => shorten(seed, steps, breach) }
  })
  expect(failures).toBe('')
}, 600_000)
