import { advanceTime } from '@/base/fakeTimers'
import { seededRandom, findFailures } from '@/base/randomCases'
import { initLanguage } from '@/i18n/language'
import type { CreateOrderData, QuoteRequest, RouteChoice } from '@/services/mainApi/types'
import type { RequestOptions } from '@/services/operation'

import { createConsolidationForm, type FormOptions } from './controller'

// Random tests of the consolidation form without its views. Responses arrive in any order, and some requests fail once.
// Every order must contain what the member has selected, at the price that belongs to it.
// In the log of a failed case, each step shows what orders must contain from then on: `{productId:AIR 2}`.

jest.mock('@/services/translation', () => ({
  getTransfersTextByKey: (text: string) => text,
  transferKeysConfigToSetMap: async () => {},
}))
jest.useFakeTimers()
jest.spyOn(console, 'warn').mockImplementation()
beforeAll(() => initLanguage('en'))

/** An action of the member: the fields that orders must contain afterwards, and the call to the form. */
type Offer = [CreateOrderData, () => unknown]

/** Time in ms after which everything has loaded. */
const loadingMs = 60_000

const parcels = [1, 2, 3, 4, 5].map((id) => ({ id, itemTypeName: 'PH' }))
/** The product ids consist of cargo type, freight type, carrier and a number. */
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
/**
 * Expected fields after a change of parcels or address: any route. A new address also resets the fields of `noExtras`.
 */
const anyRoute = anyFrom(0)
const noExtras = { integral: '', userCouponId: '', compensationPrice: '' }

/**
 * Returns the products available for these parcels. The first product of a route needs an even number of parcels,
 * carrier C2 at least 3 parcels, and cargo type TH at least 4.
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
function withoutUnavailable(expected: CreateOrderData, order: CreateOrderData) {
  const routes = offered(order).map(({ id }) => routeOf(id))
  const isOffered = (fields: readonly (typeof levels)[number][]) =>
    routes.some((route) => fields.every((field) => [undefined, route[field]].includes(expected[field])))
  const unavailable = levels.findIndex((_, level) => !isOffered(levels.slice(0, level + 1)))
  return unavailable < 0 ? expected : { ...expected, ...anyFrom(unavailable) }
}

/** Whether a route offers tax (3), which needs air freight, or insurance (4), which needs carrier C1. */
const offersService = (route: unknown, productType: unknown) =>
  String(route).includes(productType === 3 ? 'AIR' : 'C1')

/** Every selection changes the price, so that the test notices an outdated quote. */
function priceOf({ memberOrderIdList = [], productId, ...record }: QuoteRequest) {
  const freight = 10_000 + 5000 * products.findIndex(({ id }) => id === productId)
  const services = Number(record.taxMode) + Number(record.compensationPrice)
  return memberOrderIdList.length * freight + services - Number(record.userCouponId) - Number(record.integral)
}

const later = (ms: number) => new Promise<void>((resolve) => setTimeout(resolve, ms))

/**
 * Runs one random case; even seeds use a shop with logistics services. Each step has its own random numbers, so that a
 * failed case can be shortened.
 */
async function play(seed: number, steps: number[]) {
  const hasServices = seed % 2 === 0
  const began = Date.now()
  const log: string[] = []
  const addToLog = (text: string) =>
    log.push(`${((Date.now() - began) / 1000).toFixed(3).padStart(8)}  ${text}`)
  let brokenRule = ''
  function check(isTrue: boolean, rule: string, details = '') {
    if (isTrue || brokenRule) return
    brokenRule = rule
    addToLog(`!! ${rule}${details}`)
  }

  let userMobile = '1'
  let itemName = 'G1'
  const addressOf = (id: number) => ({
    id,
    country: id === 1 ? 'TW' : 'JP',
    userRealname: `N${id}`,
    userMobile,
  })
  const responses: Record<string, (query: RouteChoice & QuoteRequest & { param?: any }) => unknown> = {
    getSettlementDestCountryConfig: ({ param }) => ({
      declarationInfoRule: JSON.stringify({ disabledAutoSelectedProduct: param.country === 'JP' }),
    }),
    getDefaultAddr: () => addressOf(1),
    getAddressPageList: () => ({ dataList: [1, 2].map(addressOf), totalRecord: 2 }),
    getPackageList: () => ({ list: parcels.map(({ id }) => ({ id, itemName })) }),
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
    // The first option, which the form selects by default, changes with each removed parcel.
    querySelectList({ level2, level3, ...query }) {
      const names = [level2, level3].filter(Boolean)
      const below = offered(query).filter(({ id }) => id.startsWith(names.join(' ')))
      const codes = [...new Set(below.map(({ id }) => id.split(' ')[names.length]))]
      if (query.memberOrderIdList!.length % 2 === 0) codes.reverse()
      return codes.map((code) => ({ attrValue: code, userDef1: code }))
    },
    queryProducts({ productType, level2, level3, level4, ...query }) {
      const route = [level2, level3, level4].join(' ')
      if (productType) return offersService(route, productType) ? [{ id: productType }] : []
      return offered(query).filter(({ id }) => id.startsWith(route))
    },
    queryOrderPayAmountV2: (query) => ({ productId: query.productId, price: priceOf(query) }),
  }
  const respond = (name: string) => async (query: RouteChoice & QuoteRequest, how?: RequestOptions) => {
    const random = seededRandom(`${seed} ${name} ${JSON.stringify(query)} ${how?.reload}`)
    const data = responses[name]?.(query)
    await later(random() * (random() < 0.9 ? 800 : 8000))
    const luck = how?.reload ? 1 : random()
    if (luck < 0.05) throw new Error('failed')
    return luck < 0.1 ? { success: false } : { success: true, data }
  }
  const api = new Proxy({} as FormOptions['api'], { get: (_, name: string) => respond(name) })
  const shop = { api, usesLogisticServices: hasServices }
  const form = createConsolidationForm({ ...shop, parcels, wait: later, alert() {}, reportError() {} })

  let expected: CreateOrderData = { addressId: 1 }
  function choose([fields, act]: Offer) {
    addToLog(JSON.stringify(fields).replaceAll('"', ''))
    expected = { ...expected, ...fields }
    act()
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
    const ownFields = { ...route, ...service, productName: record.productId, price: priceOf(record) }
    const isOffered = offered(record).some(({ id }) => id === record.productId)
    check(isOffered, 'A product is ordered that these parcels cannot have')
    check(
      record.packages!.every((parcel) => parcel.itemName === itemName),
      'Outdated goods are ordered',
    )
    expected = withoutUnavailable(expected, record)
    // Tax and insurance stay selected, but are only ordered on routes that offer them.
    const services = {
      ...(offersService(record.productId, 3) ? {} : { taxMode: '' }),
      ...(offersService(record.productId, 4) ? {} : { compensationPrice: '' }),
    }
    for (const [field, value] of [ownFields, { ...expected, ...services }].flatMap(Object.entries)) {
      const actual = record[field as keyof CreateOrderData]
      check(value === undefined || String(actual) === String(value), field, ` is ${actual}, not ${value}`)
    }
    // The member has seen this route, so later orders must contain it, too.
    expected = { ...expected, ...route }
    return true
  }

  /** Returns all actions that the member can take at the moment. */
  function offers(): Offer[][] {
    const { formData, address, logisticService, products, declareDefaultInfo, ...state } = form.get()
    // In Japan nothing is selected automatically: the member's selections stay as long as the parcels allow them.
    const keepsRoute =
      !hasServices && address.country === 'JP' && declareDefaultInfo.disabledAutoSelectedProduct
    const isProductKept = keepsRoute && String(expected.productId).endsWith('2')
    const routeAfterRemoval = keepsRoute ? (isProductKept ? {} : anyFrom(3)) : anyRoute
    const [first, ...others] = state.parcels.map(({ id }) => id)
    const ticks = products.map(({ id }): Offer => [{ productId: id }, () => form.onProductPickerChange(id)])
    // Members select a product if none is selected.
    if (products.length && !formData.productId) return [ticks]
    return [
      extras.map((extra) => [extra, () => [form.edit(extra), form.onAmountBlur()]]),
      ticks,
      ...(hasServices ? [] : pickerOffers()),
      (logisticService ? services : []).map((service) => [
        { ...anyRoute, freightTypeCode: service.code },
        () => form.onLogisticItemClick(service),
      ]),
      others.length
        ? [[{ ...routeAfterRemoval, memberOrderIdList: others }, () => form.removeParcels([first])]]
        : [],
      [1, 2].map((id) => [
        { ...anyRoute, ...noExtras, addressId: id, declarationName: `N${id}`, mobile: userMobile },
        () => form.onSelectAddressSuccess(addressOf(id)),
      ]),
      // The address and the goods are edited on another device.
      address.id
        ? [
            [
              { mobile: `${userMobile}1` },
              () => [(userMobile += '1'), (itemName += '1'), form.onForeground()],
            ],
          ]
        : [],
    ]
  }

  addToLog(`opens the form of a ${hasServices ? 'shop with logistics services' : 'usual shop'}`)
  void form.initializeData()
  form.edit(goods)
  for (const step of steps) {
    const random = seededRandom(`${seed} ${step}`)
    const pick = <Item>(list: Item[]) => list[Math.floor(random() * list.length)]
    choose(pick(pick(offers().filter(({ length }) => length))))
    await advanceTime(random() < 0.8 ? random() * 2000 : loadingMs)
    order()
  }
  // Each attempt fills in one empty picker, of which there are up to three.
  for (let tries = 0; tries < 4; tries++) {
    await advanceTime(loadingMs)
    if (order()) break
  }
  await advanceTime(loadingMs)
  check(order(), 'Nothing can be ordered')
  return { brokenRule, log }
}

async function shorten(seed: number, steps: number[], brokenRule: string) {
  for (const step of steps) {
    const fewer = steps.filter((other) => other !== step)
    if ((await play(seed, fewer)).brokenRule === brokenRule) steps = fewer
  }
  return (await play(seed, steps)).log
}

test('orders contain what the member has selected, at the price that belongs to it', async () => {
  const steps = Array.from({ length: 14 }, (_, step) => step)
  const failures = await findFailures(async (seed) => {
    const { brokenRule } = await play(seed, steps)
    if (!brokenRule) return
    return { kind: `${brokenRule} ${seed % 2}`, shorten: () => shorten(seed, steps, brokenRule) }
  })
  expect(failures).toBe('')
}, 600_000)
