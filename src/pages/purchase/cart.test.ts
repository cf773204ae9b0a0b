/*
 * Exercises the cart state against a simulated back end whose responses arrive after one second of
 * fake time. `open` builds that back end, loads a cart and returns the handles that a test needs:
 * `world` holds what the back end stores and answers, and can be changed halfway through a test.
 * Tests then act on the cart, advance the clock by exactly as long as the expected requests take,
 * and compare totals, quantities, selection and messages. Because of this, their waiting times
 * depend on the preview delay of 300 ms and on the number of requests in a row.
 */
import { localStorage } from '@/base/storage'
import { siteConfigs } from '@/config/site'
import { initLanguage } from '@/i18n/language'
import type { PurchaseLine } from '@/pages/goods/lines'
import { taobao, type Market } from '@/pages/goods/market'
import { RequestError } from '@/services/response'
import { mallApi } from '@/services/mallApi'
import { showAlert, showToast } from '@/utils/messages'
import { navigationService } from '@/utils/navigationService'

import { createCart, isAllTicked, knownPrice, shownPrice } from './cart'
import { pricesByShop } from './cartPrices'

// Starts out empty: `open` and the tests assign the operations that they need, so a call to any
// other operation fails.
jest.mock('@/services/mallApi', () => ({ mallApi: {} }))
jest.mock('@/services/translation', () => ({ getTransfersTextByKey: (text = '') => text }))
jest.mock('@/store/store', () => ({}))
jest.mock('@/utils/messages')
jest.mock('@/utils/navigationService', () => ({ navigationService: { navigate: jest.fn() } }))
jest.useFakeTimers()

beforeAll(() => initLanguage('en'))
beforeAll(() => void jest.spyOn(console, 'warn').mockImplementation())
// Clears recorded calls, but keeps mock implementations.
beforeEach(() => jest.clearAllMocks())

/**
 * The price of 1000 equals what the mock preview charges per piece, so expected totals are the
 * number of pieces times 1000.
 */
const line = (itemId: number, itemSkuId: number | string, quantity = 1): PurchaseLine => ({
  itemId,
  itemSkuId,
  quantity,
  price: 1000,
  shopId: 8800,
  shopNick: 'shop',
  origin: 1,
})
const lost = () => {
  throw new RequestError('connection lost', 0, '/')
}
/**
 * Even 0 ms is useful: the async variant also lets pending promise callbacks run.
 */
const advance = (ms = 0) => jest.advanceTimersByTimeAsync(ms)

/** Loads a cart from a mock back end that responds after a second. */
async function open(stored = [line(1, 501, 2), line(2, 601)], more: Partial<Market> = {}) {
  // Responses read this object when they are due. Tests must therefore assign to `world.stored`;
  // the separately returned `stored` remains the initial array.
  const world = { stored, answer: (): object => ({ success: true }) }
  const after =
    (answer: (body: any) => object) =>
    async (body: any): Promise<any> => {
      // Waits before it calls `answer`, so a response reflects the back end at the end of the
      // second, and a lost response also takes a second to fail.
      await new Promise((resolve) => setTimeout(resolve, 1000))
      return answer(body)
    }
  const preview = jest.fn(
    after((lines: PurchaseLine[]) => ({
      totalRealPayPrice: { amount: lines.reduce((sum, { quantity }) => sum + quantity * 1000, 0) },
    })),
  )
  mallApi.tbGlobalItemsToCartList = after(() => ({
    success: true,
    data: { dataList: world.stored, totalRecord: world.stored.length },
  }))
  const modify = jest.fn(after(() => world.answer()))
  const remove = jest.fn(after(() => world.answer()))
  mallApi.tbGlobalItemsInCartModify = modify
  mallApi.tbGlobalItemsInCartDelete = remove
  // `more` comes last, so that a test can replace any operation of the marketplace, even
  // `preview`.
  const cart = createCart({ ...taobao, preview, ...more } as unknown as Market)
  // The load isn't awaited yet: with fake timers, it can't finish until the clock has been
  // advanced.
  const loaded = cart.load()
  await advance(1000)
  await loaded
  // "-" means unknown. An empty selection has a known price without an amount, which counts as 0.
  const total = () => {
    const price = knownPrice(cart.get())
    return price ? (price.totalRealPayPrice?.amount ?? 0) : '-'
  }
  const quantities = () => cart.get().shops.flatMap(({ goods }) => goods.map(({ quantity }) => quantity))
  return { ...world, world, cart, preview, modify, remove, total, quantities }
}

test('loads the price once after several quick selections, and never shows that of an earlier selection', async () => {
  const { cart, preview, total, stored } = await open()
  cart.toggleLine(stored[0])
  expect(total()).toBe('-')
  await advance(200)
  // Deselecting within the 300 ms cancels the timer, so no request is sent at all.
  cart.toggleLine(stored[0])
  await advance(5000)
  expect([total(), preview.mock.calls.length]).toEqual([0, 0])

  cart.toggleLine(stored[0])
  await advance(200)
  cart.toggleLine(stored[1])
  // The second selection restarts the delay: the request leaves 300 ms after it and is answered
  // 1000 ms later. The total is (2 + 1) × 1000.
  await advance(1300)
  expect([total(), preview.mock.calls.length]).toEqual([3000, 1])

  // The first line is deselected while the price of both lines is loading, then the second line.
  cart.toggleAll()
  // The first call deselects both lines because all were selected, the second one selects them
  // again.
  cart.toggleAll()
  // The request for both lines left after 300 ms, so it is in flight when the first line is
  // deselected.
  await advance(400)
  cart.toggleLine(stored[0])
  await advance(700)
  expect(total()).toBe('-')
  cart.toggleLine(stored[1])
  // Long enough for both outdated responses to arrive. Neither may replace the 0 of the empty
  // selection.
  await advance(5000)
  expect(total()).toBe(0)

  // Sold-out goods have the price 0, but aren't free.
  preview.mockResolvedValueOnce({ totalRealPayPrice: { amount: 0 } })
  cart.toggleLine(stored[0])
  await advance(5000)
  expect(total()).toBe('-')
})

test('selects, prices and orders items with the same SKU separately', async () => {
  const { cart, stored } = await open([line(1, '0'), line(2, '0', 3)])
  cart.toggleLine(stored[1])
  // Would be true if lines were identified by their SKU alone.
  expect(isAllTicked(cart.get())).toBe(false)
  // The preview has the SKU as a number, the line as a string. The entry's item id picks item 2,
  // although item 1 comes first among the candidates.
  const entry = { itemId: 2, itemPriceInfos: [{ skuId: 0, quantity: 3 }] }
  expect(pricesByShop({ renderItemList: [entry] }, stored)).toMatchObject({
    shops: [{ goods: [{ line: { itemId: 2 } }] }],
    unpriced: [{ itemId: 1 }],
  })
  // Items of the same shop share an entry, which has the id of only one of them.
  const shared = { itemId: 1, itemPriceInfos: [2, 1].map((mpId) => ({ skuId: 0, mpId })) }
  expect(pricesByShop({ renderItemList: [shared] }, stored)).toMatchObject({
    shops: [{ goods: [{ line: { itemId: 2 } }, { line: { itemId: 1 } }] }],
    unpriced: [],
  })

  // The price is still due, which doesn't prevent a checkout; only a price request in flight or a
  // quantity change does.
  cart.checkout()
  const passedLines = JSON.parse(localStorage.getItem(taobao.confirmation.key)!)
  expect(passedLines).toMatchObject([{ itemId: 2, quantity: 3, origin: 1 }])
  expect(navigationService.navigate).toHaveBeenCalledWith('ConfirmationTbGlobalOrder', {
    isMallShoppingCart: 0,
    picked: expect.any(String),
  })
  expect(cart.get().selected).toEqual({})
})

test('keeps the other items without variants when one of them is deleted or changed', async () => {
  const { cart, stored, world, remove, modify } = await open([line(1, '0'), line(2, '0', 3), line(3, 601)])
  // The back end deletes all lines with the same SKU.
  remove.mockImplementation(async ({ param }: any) => {
    // Item 1 is deleted by its SKU "0", which takes item 2 along.
    const skus = param.map(({ itemSkuId }: PurchaseLine) => itemSkuId)
    world.stored = world.stored.filter(({ itemSkuId }) => !skus.includes(itemSkuId))
    return { success: true }
  })
  const add = jest.fn(async ({ param }: any) => {
    world.stored = [...param, ...world.stored]
    return { success: true }
  })
  mallApi.tbGlobalAddItemsToCart = add as typeof mallApi.tbGlobalAddItemsToCart
  const shown = () =>
    cart.get().shops.flatMap(({ goods }) => goods.map(({ itemId, quantity }) => [itemId, quantity]))
  cart.toggleLine(stored[0])
  // Reads the cart before deleting, to know which other lines share the SKU. The next load misses
  // item 2, adds it again and loads once more.
  const removed = cart.removeSelected()
  await advance(10_000)
  expect([await removed, shown()]).toEqual([true, [[2, 3], [3, 1]]]) // prettier-ignore
  expect(add).toHaveBeenCalledTimes(1)

  world.stored = [line(1, '0'), line(2, '0', 3)]
  void cart.load()
  await advance(1000)
  modify.mockImplementation(async () => {
    // Simulates that the change meant for item 2 reaches item 1. The cart has to reload to show
    // this, since the response reports success.
    world.stored = [line(1, '0', 5), line(2, '0', 3)]
    return { success: true }
  })
  cart.setQuantity(stored[1], 5)
  await advance(1000)
  expect(shown()).toEqual([[1, 5], [2, 3]]) // prettier-ignore
})

test('counts all variants of an item for its quantity discount, also in a shop without price previews', async () => {
  // This setting is shared by all tests in the file, hence the reset at the end.
  siteConfigs.isDisabledPreviewOrderPrice = true
  // Two variants of one offer. Their lines contain the unit price for small quantities.
  const stored = [line(1, 501, 60), line(1, 502, 40)]
  // While this is false, the discount is unknown. Such an answer isn't stored, so the next load of
  // the cart asks again.
  let isAnswered = false
  const priceByPieces = async () => (isAnswered ? (pieces: number) => (pieces < 100 ? 800 : 600) : undefined)
  const { cart, total } = await open(stored, { priceByPieces })
  cart.toggleLine(stored[0])
  await advance()
  expect([shownPrice(cart.get(), stored[0]), total()]).toEqual([undefined, '-'])
  isAnswered = true
  void cart.load()
  await advance(1000)
  // 60 pieces are below the limit of 100: 60 × 800 = 48,000.
  expect([shownPrice(cart.get(), stored[0]), total()]).toEqual([800, 48_000])
  cart.toggleLine(stored[1])
  // Both variants together reach 100 pieces, so each costs 600. No time passes, because the total
  // is calculated locally.
  expect([shownPrice(cart.get(), stored[0]), total()]).toEqual([600, 60_000])
  siteConfigs.isDisabledPreviewOrderPrice = false
})

test('sends new quantities one after the other, and orders nothing until they are stored and shown', async () => {
  const { cart, modify, quantities, stored, total, world } = await open()
  cart.toggleLine(stored[0])
  cart.setQuantity(stored[0], 3)
  // Repeats the latest entry, so it is ignored. Two requests remain: for 3 and for 4.
  cart.setQuantity(stored[0], 3)
  cart.setQuantity(stored[0], 4)
  await advance()
  expect(modify).toHaveBeenCalledTimes(1)
  cart.checkout()
  expect(navigationService.navigate).not.toHaveBeenCalled()
  // The first response stores 3, and only then is the request for 4 sent.
  await advance(1000)
  expect(quantities()).toEqual([3, 1])
  await advance(1000)
  expect([modify.mock.calls.length, quantities(), cart.get().isChanging]).toEqual([2, [4, 1], false])
  await advance(1300)
  expect(total()).toBe(4000)

  // After an error response, the line may have been changed on another device.
  world.answer = () => ({ success: false, msg: 'sold out' })
  world.stored = [line(1, 501, 5), line(2, 601)]
  cart.setQuantity(stored[0], 9)
  // One second for the refusal and one for the reload, which shows 5 instead of 9.
  await advance(2000)
  expect([quantities(), jest.mocked(showAlert).mock.lastCall]).toEqual([
    [5, 1],
    ['Tip', 'sold out'],
  ])

  // The response is lost, but the change took effect.
  world.answer = lost
  world.stored = [line(1, 501, 7), line(2, 601)]
  cart.setQuantity(stored[0], 7)
  // The second request of these two seconds checks the cart, finds the quantity 7 and thereby
  // turns the lost response into a success.
  await advance(2000)
  expect(quantities()).toEqual([7, 1])
  await advance(1300)
  expect(total()).toBe(7000)
  expect(showToast).not.toHaveBeenCalled()

  // The response is lost, and the change had no effect.
  cart.setQuantity(stored[0], 8)
  // The change, the check and the reload take one second each.
  await advance(3000)
  expect([quantities(), jest.mocked(showToast).mock.calls.length]).toEqual([[7, 1], 1])
})

test('deselects deleted lines, but not those that could not be deleted', async () => {
  const { cart, remove, stored, world } = await open()
  cart.toggleLine(stored[0])
  world.answer = () => ({ success: false })
  const rejected = cart.removeSelected()
  await advance(2000)
  // Keys consist of the item id and the SKU.
  expect([await rejected, Object.keys(cart.get().selected)]).toEqual([false, ['1:501']])

  world.answer = () => ({ success: true })
  world.stored = [stored[1]]
  const removed = cart.removeSelected()
  await advance(2000)
  expect([await removed, cart.get().selected, cart.get().count]).toEqual([true, {}, 1])
  expect(remove).toHaveBeenLastCalledWith({ param: [{ itemSkuId: 501 }] }, { quiet: true })

  // Two deletions whose responses are lost: the first one has no effect, the second one has.
  world.answer = lost
  cart.toggleAll()
  const failed = cart.removeSelected()
  await advance(3000)
  expect([await failed, cart.get().count]).toEqual([false, 1])
  world.stored = []
  // Needs no new selection: the failed deletion has left the line selected.
  const removedAll = cart.removeSelected()
  await advance(3000)
  expect([await removedAll, cart.get().count]).toEqual([true, 0])
  const toasts = jest.mocked(showToast).mock.calls.map(([text]) => text)
  // The refused deletion is missing here, since it showed an alert.
  expect(toasts).toEqual([
    'Deleted successfully',
    expect.stringMatching('Network error'),
    'Deleted successfully',
  ])
})

test('shows no deleted lines if the cart fails to load after a deletion', async () => {
  const { cart, stored, quantities } = await open()
  cart.toggleLine(stored[0])
  // Replaced after `open`, so the first load has succeeded and only those after the deletion fail.
  mallApi.tbGlobalItemsToCartList = async () => lost()
  const removed = cart.removeSelected()
  await advance(2000)
  expect([await removed, quantities(), cart.get().selected]).toEqual([true, [1], {}])
})
