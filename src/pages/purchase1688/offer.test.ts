/*
 * Checks that `parseOffer` sorts and converts price tiers, fills in missing ids, and copes with
 * malformed responses.
 */
import { parseOffer, tierPrice } from './offer'

test('reads an offer from responses of any shape', () => {
  const offer = parseOffer({
    offerId: 9201,
    subject: 'Bolt',
    productSaleInfo: {
      priceRangeList: [
        { startQuantity: 100, price: '6' },
        { startQuantity: 5, price: '10' },
        { startQuantity: 10, price: 8.05 },
      ],
    },
  })!
  // Prices are in fen. One piece gets the price of the tier from 5, and 99 pieces still get that
  // of the tier from 10.
  expect([1, 5, 9, 10, 99, 100].map((quantity) => tierPrice(offer.tiers, quantity))).toEqual([
    1000, 1000, 1000, 805, 805, 600,
  ])
  expect(offer.skuList.map(({ skuId }) => skuId)).toEqual([9201])
  expect(offer.shopId).toBe(9201)

  for (const answer of [undefined, null, 'gone', [], {}, { offerId: {} }])
    expect(parseOffer(answer)).toBeUndefined()
  const odd = parseOffer({
    offerId: '7',
    skuList: [null],
    properties: 'red',
    productSaleInfo: { priceRangeList: [{ price: '询价' }, 3] },
  })!
  // Neither price entry has a positive numeric price, so no tier remains.
  expect([odd.tiers, odd.promotionPrice, odd.properties, odd.skuList.length]).toEqual([[], undefined, [], 1])
})
