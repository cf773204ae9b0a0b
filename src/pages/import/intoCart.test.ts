import { inNoTime } from '@/base/testClock'
import { startLanguages } from '@/i18n/language'
import { RequestFailure } from '@/services/envelope'
import { mallApi } from '@/services/mallApi'
import type { MallCartAddItem } from '@/services/mallApi/types'

import { importIntoCart } from './intoCart'

jest.mock('@/services/mallApi', () => ({ mallApi: {} }))
jest.useFakeTimers()

const line = (itemId: string, quantity = 1): MallCartAddItem => ({
  itemId,
  itemSkuId: '0',
  quantity,
  origin: 1,
})
const keys = (...ids: string[]) => ids.map((id) => `${id}:0`)
const lost = new RequestFailure('Network Error', 0, '/')

/** Our cart, as the back end has it: pieces by item. */
let cart: Record<string, number>
let sent: string[]
let course: { refuses: string; addsSome?: boolean; losesAnswers?: boolean; losesSight?: boolean }
let isInSight: boolean

beforeAll(() => startLanguages('en'))
beforeEach(() => {
  cart = { tea: 2 }
  sent = []
  course = { refuses: 'gone' }
  isInSight = true
  jest.spyOn(console, 'warn').mockImplementation(() => {})
})
mallApi.tbGlobalItemsToCartList = async () => {
  if (!isInSight) throw lost
  const dataList = Object.entries(cart).map(([itemId, quantity]) => ({ ...line(itemId, quantity) }))
  return { success: true, data: { dataList, totalRecord: dataList.length } }
}
mallApi.tbGlobalAddItemsToCart = async (given) => {
  const lines = given?.param ?? []
  sent.push(lines.map(({ itemId }) => itemId).join(' '))
  const refused = lines.findIndex(({ itemId }) => course.refuses.includes(String(itemId)))
  const taken = refused < 0 ? lines : course.addsSome ? lines.slice(0, refused) : []
  for (const { itemId, quantity } of taken) cart[itemId] = (cart[itemId] ?? 0) + quantity
  isInSight = !course.losesSight
  if (course.losesAnswers) throw lost
  return refused < 0 ? { success: true } : { success: false, msg: 'Not sold' }
}
const put = (...lines: MallCartAddItem[]) => inNoTime(importIntoCart(lines))

test.each([
  ['none is taken with it', false, ['tea cup gone hat', 'tea cup', 'gone hat', 'gone', 'hat']],
  ['those before it are', true, ['tea cup gone hat', 'gone hat', 'gone', 'hat']],
])('a line that is refused keeps none of the others out: %s', async (_, addsSome, requests) => {
  course.addsSome = addsSome
  const { added, refused, end } = await put(line('tea'), line('cup', 3), line('gone'), line('hat'))
  expect(cart).toEqual({ tea: 3, cup: 3, hat: 1 })
  expect(added.sort()).toEqual(keys('cup', 'hat', 'tea'))
  expect(refused.map(({ line: { itemId }, reply }) => [itemId, reply.msg])).toEqual([['gone', 'Not sold']])
  expect([sent, end]).toEqual([requests, undefined])
})

test('a lost answer doubles nothing, whatever is chosen next', async () => {
  course.losesAnswers = true
  expect(await put(line('tea'), line('cup'))).toMatchObject({ added: keys('tea', 'cup') })
  course.losesSight = true
  expect(await put(line('hat'), line('bag'))).toMatchObject({ added: [], end: { outcome: 'unknown' } })
  course = { refuses: '' }
  isInSight = true
  expect(await put(line('bag'), line('pen'))).toMatchObject({ added: keys('hat', 'bag', 'pen'), refused: [] })
  expect(cart).toEqual({ tea: 3, cup: 1, hat: 1, bag: 1, pen: 1 })
})

test('what refuses everything is not asked about each line', async () => {
  course.refuses = 'abcdefghijklmnop'
  const { added, end } = await put(...[...course.refuses].map((id) => line(id)))
  expect([added, end?.outcome]).toEqual([[], 'refused'])
  expect(sent.length).toBeLessThan(16)
})
