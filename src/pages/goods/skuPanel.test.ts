/*
 * Tests the panel for selecting a SKU, from the pure functions for options and images to the
 * stateful panel with its prices, cart and direct purchase. Most panel tests call `open`, which
 * replaces the price preview of a marketplace by a local calculation and records each request.
 * Timers are fake, so a test decides when a delayed price arrives. Messages and navigation are
 * mocked, and their calls are what the tests inspect.
 */
import { localStorage } from '@/base/storage'
import { initLanguage } from '@/i18n/language'
import { mallApi } from '@/services/mallApi'
import type { TbGlobalSku } from '@/services/mallApi/types'
import { showAlert, showToast } from '@/utils/messages'
import { navigationService } from '@/utils/navigationService'

import { taobao, type Market } from './market'
import { currentPicture, inKeyOrder, isOptionAvailable, optionGroups, picturesOf } from './skuChoice'
import { createSkuPanel } from './skuPanel'

// Starts empty: a test has to assign the methods that it needs.
jest.mock('@/services/mallApi', () => ({ mallApi: {} }))
jest.mock('@/services/translation', () => ({ getTransfersTextByKey: (text = '') => text }))
jest.mock('@/store/store', () => ({ getStore: () => ({ user: { memberCode: 'HT501' } }) }))
jest.mock('@/utils/messages')
jest.mock('@/utils/navigationService', () => ({ navigationService: { navigate: jest.fn() } }))
jest.useFakeTimers()

beforeAll(() => initLanguage('en'))
beforeEach(() => jest.clearAllMocks())

/**
 * Property id and value id of each option. The sizes have the ids 2 and 10, which sorting as text
 * would put in the wrong order.
 */
const values: Record<string, [string, string]> = {
  红: ['20', '201'],
  蓝: ['20', '202'],
  M: ['10', '2'],
  L: ['10', '10'],
}
const names: Record<string, string> = { 10: '尺码', 20: '颜色' }
const sku = (
  skuId: number,
  promotionPrice: number,
  quantity: number,
  ...selected: string[]
): TbGlobalSku => ({
  skuId,
  promotionPrice,
  quantity,
  picUrl: `${skuId}.jpg`,
  properties: selected.map((valueName) => {
    const [propId, valueId] = values[valueName]
    return { propId, propName: names[propId], valueId, valueName }
  }),
})
/**
 * Only red in L is out of stock, which the availability cases below rely on.
 */
const skus = [
  sku(501, 5000, 3, '红', 'M'),
  sku(502, 5500, 0, '红', 'L'),
  sku(503, 6000, 9, '蓝', 'M'),
  sku(504, 6000, 9, '蓝', 'L'),
]
const info = {
  itemId: 9101,
  title: 'Mug',
  shopId: 8801,
  shopName: '暖屋-生活馆',
  price: 6600,
  propertyImageList: [{ properties: '20:202', imageUrl: 'blue.jpg' }],
}

describe('options', () => {
  test('are sorted by id, groups with images first', () => {
    // By id, property 10 would come before 20, but 20 has an image and therefore goes first.
    const groups = optionGroups(skus, picturesOf(info)).map(({ propName, options }) => [
      propName,
      options.map(({ valueName }) => valueName),
    ])
    expect(groups).toEqual([
      ['颜色', ['红', '蓝']],
      ['尺码', ['M', 'L']],
    ])
    // The two long ids would be equal as numbers, so they are compared by length and then as text.
    // "01" has a leading zero and doesn't count as a number; it stays behind "b" and "a", in input
    // order. The repeated "10" appears once.
    expect(inKeyOrder(['b', '10', '9007199254740993', '9', 'a', '01', '9007199254740992', '10'])).toEqual([
      '9',
      '10',
      '9007199254740992',
      '9007199254740993',
      'b',
      'a',
      '01',
    ])
  })

  test.each([
    [{}, 'L', true],
    [{ 20: '201' }, 'L', false],
    [{ 20: '202' }, 'L', true],
    // Another option of the same group replaces the selected one.
    [{ 20: '201', 10: '2' }, '蓝', true],
    [{ 10: '10' }, '红', false],
  ])('with %j selected: "%s" has a SKU in stock: %s', (choice, option, expected) => {
    expect(isOptionAvailable(skus, choice as Record<string, string>, ...values[option])).toBe(expected)
  })

  // Red has no image of its own, so the SKU's is shown. For blue, the option's image wins over
  // "503.jpg".
  test.each([
    [{}, undefined, 'first.jpg'],
    [{ 20: '201' }, skus[0], '501.jpg'],
    [{ 10: '2', 20: '202' }, skus[2], 'blue.jpg'],
  ])('determine the image on screen: %j', (choice, selected, expected) => {
    const images = ['first.jpg']
    expect(currentPicture(picturesOf(info), choice as Record<string, string>, selected, images)).toBe(
      expected,
    )
  })
})

/** Opens a panel for a marketplace that adds 800 fen to each price. The first price takes `wait` ms to load. */
function open(wait = 0) {
  const requests: { itemSkuId: unknown; quantity: number }[] = []
  const market: Market = {
    ...taobao,
    preview: async ([{ itemSkuId, quantity }]) => {
      requests.push({ itemSkuId, quantity })
      const price = skus.find(({ skuId }) => skuId === itemSkuId)!.promotionPrice
      // Only the first request is slow, so that its answer can arrive after that of the second.
      const delay = requests.length === 1 ? wait : 0
      await new Promise((resolve) => setTimeout(resolve, delay))
      // The extra 800 shows whether a total came from the marketplace or is still unit price times
      // quantity.
      return { totalRealPayPrice: { amount: Number(price) * quantity + 800 } }
    },
  }
  const panel = createSkuPanel(market)
  panel.show({ info, skus, images: ['first.jpg'] })
  const choose = (...selected: string[]) => selected.forEach((name) => panel.select(...values[name]))
  return { requests, choose, panel }
}
/**
 * The async variant also lets promise callbacks run between timers, which the awaited previews
 * need.
 */
const advance = (ms = 0) => jest.advanceTimersByTimeAsync(ms)

test('shows the total of the selected SKU and quantity, never a stale one', async () => {
  const { requests, choose, panel } = open(3000)
  expect([panel.get().unitPrice, panel.get().total]).toEqual([6600, 0])
  choose('红', 'M')
  expect([panel.get().unitPrice, panel.get().total, panel.get().isCalculating]).toEqual([5000, 5000, true])
  // M stays selected, so this is SKU 503: 6000 + 800 = 6800. The answer for SKU 501 arrives later,
  // after 3000 ms, and its 5800 must be dropped.
  choose('蓝')
  await advance(5000)
  expect([panel.get().total, panel.get().isCalculating]).toEqual([6800, false])

  // The changes are 400 ms apart, less than the delay before a request. Each one restarts the
  // delay, so only quantity 4 is requested: 4 × 6000 + 800 = 24,800.
  for (const quantity of [2, 3, 4]) {
    panel.setQuantity(quantity)
    expect(panel.get().total).toBe(6000 * quantity)
    await advance(400)
  }
  await advance(1000)
  expect(panel.get().total).toBe(24_800)
  expect(requests).toEqual([
    { itemSkuId: 501, quantity: 1 },
    { itemSkuId: 503, quantity: 1 },
    { itemSkuId: 503, quantity: 4 },
  ])
})

/**
 * What the panel passes on for two pieces of red in M. `price` is the unit price, not the total.
 */
const line = {
  itemId: 9101,
  itemSkuId: 501,
  title: 'Mug',
  image: '501.jpg',
  specsInfo: '红,M',
  shopNick: '暖屋-生活馆',
  shopId: 8801,
  quantity: 2,
  price: 5000,
  origin: 1,
}

test('adds a line to the cart once, however often the button is pressed', async () => {
  const add = jest.fn(async () => ({ success: true }))
  mallApi.tbGlobalAddItemsToCart = add
  mallApi.tbGlobalItemsToCartList = async () => ({ success: true })
  const onAdded = jest.fn()
  const { choose, panel } = open()
  // A color alone matches no SKU, so the first attempt must end in the alert.
  choose('红')
  await panel.addToCart(onAdded)
  expect(jest.mocked(showAlert).mock.lastCall).toEqual(['', 'Please select Product Specification'])
  choose('M')
  panel.setQuantity(2)
  // Both calls start before either has finished. The second finds the panel busy and returns
  // without a request or a callback.
  await Promise.all([panel.addToCart(onAdded), panel.addToCart(onAdded)])
  expect(add.mock.calls).toEqual([[{ param: [line] }, { quiet: true }]])
  expect([onAdded.mock.calls.length, jest.mocked(showToast).mock.calls]).toEqual([
    1,
    [['Added to cart successfully']],
  ])
})

test('requires a warehouse to buy directly, and passes the line to the order confirmation', () => {
  // This code isn't in the list that is set later, so the panel has to fall back to the first
  // warehouse and store "A" instead.
  localStorage.setItem('selected_warehouse_code', 'gone')
  const { choose, panel } = open()
  choose('红', 'M')
  panel.setQuantity(2)
  panel.buy(() => true)
  expect(jest.mocked(showAlert).mock.lastCall).toEqual(['', 'Please select warehouse'])
  panel.setWarehouses([{ warehouseCode: 'A', wareHouseName: 'first' }, { warehouseCode: 'B' }])
  panel.buy(() => true)
  expect(JSON.parse(localStorage.getItem('ConfirmationTbGlobalOrderData')!)).toEqual([line])
  expect(jest.mocked(navigationService.navigate).mock.calls).toEqual([
    ['ConfirmationTbGlobalOrder', { isMallShoppingCart: 0, picked: expect.any(String) }],
  ])
  expect(localStorage.getItem('selected_warehouse_code')).toBe('A')
})

test('selects the SKU of an item without options', async () => {
  const { panel } = open()
  // A SKU without properties matches the empty choice, so `show` selects it at once. The mocked
  // preview takes its price from the shared `skus`, hence 5000 + 800 and not 2000 + 800.
  panel.show({ info, skus: [{ skuId: 501, promotionPrice: 2000, quantity: 5 }] })
  await advance()
  expect([panel.get().sku?.skuId, panel.get().total]).toEqual([501, 5800])
})

test.each([
  [{ price: 6600, promotionPrice: 6000 }, 6000],
  [{ price: 6600 }, 6600],
  // Never the price of another variant.
  [{ price: undefined }, 0],
])('sells a variant without a price of its own at the price of its item: %j', (prices, expected) => {
  const { choose, panel } = open()
  // The selected variant has the price 0, while the others keep theirs. A wrong fallback to
  // another variant would therefore show up in the result.
  const variants = [{ ...skus[0], promotionPrice: 0 }, ...skus.slice(1)]
  panel.show({ info: { ...info, ...prices, skuList: variants }, skus: variants })
  choose('红', 'M')
  // Read before the preview can answer, so the total is still the unit price times 1, without the
  // extra 800.
  expect([panel.get().unitPrice, panel.get().total]).toEqual([expected, expected])
})
