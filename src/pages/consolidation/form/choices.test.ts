import { advanceTime } from '@/base/fakeTimers'
import { seededRandom, findFailures } from '@/base/randomCases'
import { initLanguage } from '@/i18n/language'
import type { CreateOrderData, QuoteRequest, RouteChoice } from '@/services/mainApi/types'
import type { RequestOptions } from '@/services/operation'

import { createConsolidationForm, type FormOptions } from './controller'

// The consolidation form without its views, on a virtual clock. Answers overtake each other; some look-ups are
// refused or fail once. An order has to say what the member has chosen, and to cost what that very record costs. A step
// reads as orders have to say it from then on: `{productId:AIR 2}`.

jest.useFakeTimers()
jest.spyOn(console, 'warn').mockImplementation()
beforeAll(() => initLanguage('en'))

/** What orders have to say from then on, and how the form learns of it. */
type Offer = [CreateOrderData, () => unknown]

/** After that everything has loaded. */
const longWait = 60_000

const parcels = [1, 2, 3, 4, 5].map((id) => ({ id, itemTypeName: 'PH' }))
const products = ['AIR 1', 'AIR 2', 'SEA 1', 'SEA 2'].map((id) => ({ id, productName: id }))
/** Freight types, each with the logistics service that stands for it. */
const routes = ['AIR', 'SEA'].map((code) => {
  const names = { freightTypeName: code, carrierName: 'C1' }
  return { id: code, code, cargoTypeCode: 'PH', freightTypeCode: code, carrierCode: 'C1', ...names }
})
const goods = { declarationItemName: '鞋', declarationItemQt: '1', declarationItemPrice: '1' }
const typed = [{ declarationName: 'N3' }, { integral: '100' }, { compensationPrice: '1000' }]
const extras = [...typed, { userCouponId: 3 }, { taxMode: '1' }, { taxMode: '0' }, { orderProcessed: 400 }]
/** Other parcels may go by another route; another address empties these fields, too. */
const anyRoute = { freightTypeCode: undefined, productId: undefined }
const noExtras = { integral: '', userCouponId: '', compensationPrice: '' }

/** What the last product wants is an even number of parcels. */
const offered = ({ memberOrderIdList = [] }: Pick<CreateOrderData, 'memberOrderIdList'>) =>
  products.filter(({ id }) => !id.endsWith('2') || memberOrderIdList.length % 2 === 0)

/** Whatever the member chooses changes it. */
function priceOf({ memberOrderIdList = [], productId, ...record }: QuoteRequest) {
  const freight = 10_000 + 5000 * products.findIndex(({ id }) => id === productId)
  const services = Number(record.taxMode) + Number(record.compensationPrice)
  return memberOrderIdList.length * freight + services - Number(record.userCouponId) - Number(record.integral)
}

const later = (ms: number) => new Promise<void>((resolve) => setTimeout(resolve, ms))

/** Every other seed is a shop with logistics services. A step stays as it is when others are left out. */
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
  const addressOf = (id: number) => ({ id, country: 'TW', userRealname: `N${id}`, userMobile })
  const options = (...codes: string[]) => codes.map((code) => ({ attrValue: code, userDef1: code }))
  const answers: Record<string, (query: RouteChoice & QuoteRequest) => unknown> = {
    getDefaultAddr: () => addressOf(1),
    getAddressPageList: () => ({ dataList: [1, 2].map(addressOf), totalRecord: 2 }),
    queryOrderProcessedList: () => [{ code: 300 }, { code: 400 }],
    customerVerify: () => ({ isSuc: true }),
    queryCurrentShopCurrency: () => ({ defaultCurrencySymbol: 'NT$' }),
    queryUserIntegral: () => ({ integral: 500 }),
    queryUserCouponList: () => [{ id: 3 }],
    logisticServiceQueryPageList: () => ({ dataList: routes }),
    // The form takes the first freight type, which is another one for each parcel less.
    querySelectList({ level2, level3, memberOrderIdList = [] }) {
      if (!level2 || level3) return options(level3 ? 'C1' : 'PH')
      return memberOrderIdList.length % 2 ? options('AIR', 'SEA') : options('SEA', 'AIR')
    },
    queryProducts: ({ productType, level3 = '', ...query }) =>
      productType ? [{ id: productType }] : offered(query).filter(({ id }) => id.startsWith(level3)),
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
  function order() {
    // Who has picked a freight type goes on to the carrier.
    const { formData, isLoading } = form.get()
    if (formData.freightType && !formData.carrierCode && !isLoading) void form.onCarrierCodePickerChange('C1')
    const record = form.onNextBtnClick()
    if (!record) return false
    const [freightTypeCode] = String(record.productId).split(' ')
    const service = hasServices ? { currentLogisticServiceDataItemCode: freightTypeCode } : {}
    const own = { freightTypeCode, ...service, productName: record.productId, price: priceOf(record) }
    const isOffered = (id: unknown) => offered(record).some((product) => product.id === id)
    must(isOffered(record.productId), 'A product is ordered that these parcels cannot have')
    // The form takes another one then.
    if (!isOffered(wanted.productId)) wanted = { ...wanted, productId: undefined }
    for (const [field, value] of [own, wanted].flatMap(Object.entries)) {
      const said = record[field as keyof CreateOrderData]
      must(value === undefined || String(said) === String(value), field, ` is ${said}, not ${value}`)
    }
    return true
  }

  /** What the member can do just now. */
  function offers(): Offer[][] {
    const { formData, address, isLoading, logisticService, products, ...state } = form.get()
    const isOpen = hasServices ? logisticService : formData.freightType || !isLoading
    const [, ...others] = state.parcels.map(({ id }) => id)
    const ticks = products.map(({ id }): Offer => [{ productId: id }, () => form.onProductPickerChange(id)])
    // Who sees no product ticked ticks one.
    if (products.length && !formData.productId) return [ticks]
    return [
      extras.map((extra) => [extra, () => [form.onUpdateFormData(extra), form.onLeaveAmount()]]),
      ticks,
      (isOpen ? routes : []).map((route) => [
        { ...anyRoute, freightTypeCode: route.code },
        () => (hasServices ? form.onLogisticItemClick(route) : form.onFreightTypePickerChange(route.code)),
      ]),
      others.length ? [[{ ...anyRoute, memberOrderIdList: others }, () => form.onDeleteItem(0)]] : [],
      [1, 2].map((id) => [
        { ...anyRoute, ...noExtras, addressId: id, declarationName: `N${id}`, mobile: userMobile },
        () => form.onSelectAddressSuccess(addressOf(id)),
      ]),
      // Corrected on another device.
      address.id ? [[{ mobile: `${userMobile}1` }, () => [(userMobile += '1'), form.comeBack()]]] : [],
    ]
  }

  note(`opens the form of a ${hasServices ? 'shop with logistics services' : 'usual shop'}`)
  void form.initializeData()
  form.onUpdateFormData(goods)
  for (const step of steps) {
    const dice = seededRandom(`${seed} ${step}`)
    const pick = <One>(list: One[]) => list[Math.floor(dice() * list.length)]
    const [says, take] = pick(pick(offers().filter(({ length }) => length)))
    note(JSON.stringify(says).replaceAll('"', ''))
    wanted = { ...wanted, ...says }
    take()
    await advanceTime(dice() < 0.8 ? dice() * 2000 : longWait)
    order()
  }
  await advanceTime(longWait)
  order()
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

test('an order says what the member has chosen, and costs what it says', async () => {
  const steps = Array.from({ length: 14 }, (_, step) => step)
  const failures = await findFailures(async (seed) => {
    const { breach } = await play(seed, steps)
    if (!breach) return
    return { kind: `${breach} ${seed % 2}`, shorten: () => shorten(seed, steps, breach) }
  })
  expect(failures).toBe('')
}, 600_000)
