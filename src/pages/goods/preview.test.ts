/*
 * Checks how amounts are read from a price preview: the total with its commission, the unit price
 * of a line, and previews with converted amounts. The samples are plain objects in the shape of a
 * reply, so no request is made.
 */
import { commissionOf, isDiscounted, parsePreview, totalOf, unitPriceOf } from './preview'

const priced = (itemId: number, skuId: string, originPrice: number, discountPrice?: number) => ({
  itemId,
  itemPriceInfos: [
    {
      skuId,
      originPrice: { amount: originPrice },
      ...(discountPrice && { discountPrice: { amount: discountPrice } }),
    },
  ],
})
const line = (itemId: number, itemSkuId: string) => ({ itemId, itemSkuId, quantity: 1 })

test('adds the commission to the total, whether the commission is a number or an object', () => {
  const total = { totalRealPayPrice: { amount: 8800 } }
  expect(totalOf(total)).toBe(8800)
  expect(totalOf({ ...total, commissionFee: 400 })).toBe(9200)
  expect(totalOf({ ...total, commissionFee: { amount: 400 } })).toBe(9200)
})

test('returns a commission only together with its rate, even if it is 0', () => {
  expect(commissionOf({ commissionFee: 0, commissionRate: '5' })).toEqual({ fee: 0, rate: 5 })
  expect(commissionOf({ commissionFee: 400 })).toBeUndefined()
})

test('finds the price of a line by item and SKU, or else by SKU only', () => {
  const preview = {
    renderItemList: [priced(1, 'red', 5000, 4500), priced(2, 'red', 900), priced(3, 'blue', 700)],
  }
  // Item 2 gets 900 although item 1 has the same SKU id. Item 9 isn't in the preview and gets 700
  // by its SKU alone, and "green" matches nothing, which gives 0.
  expect(
    [line(1, 'red'), line(2, 'red'), line(9, 'blue'), line(1, 'green')].map((one) =>
      unitPriceOf(preview, one),
    ),
  ).toEqual([4500, 900, 700, 0])
  expect([line(1, 'red'), line(2, 'red')].map((one) => isDiscounted(preview, one))).toEqual([true, false])

  // Two items of one shop, both without variants.
  const itemPriceInfos = [1, 2].map((mpId) => ({ mpId, skuId: '0', originPrice: { amount: mpId * 100 } }))
  const shared = { renderItemList: [{ itemId: 1, itemPriceInfos }] }
  expect([line(1, '0'), line(2, '0')].map((one) => unitPriceOf(shared, one))).toEqual([100, 200])
})

test('keeps the commission of a preview with converted amounts', () => {
  const convertData = { totalRealPayPrice: { amount: 39600 } }
  // Even an empty `originalData` marks the amounts as converted. The commission is outside
  // `convertData` and has to be copied from `data`.
  const data = { convertData, originalData: {}, commissionFee: 1800, commissionRate: 5 }
  expect(parsePreview({ success: true, data } as never)).toMatchObject({
    ...convertData,
    commissionFee: 1800,
  })
  expect(parsePreview({ success: false, data } as never)).toEqual({})
})
