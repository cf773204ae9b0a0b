/*
 * Checks the pure functions behind the item screen: prices, gallery slides, favourite details,
 * property rows and store ratings. The tests share one full record and override single fields of
 * it.
 */
import { propertyRows } from './PropertiesModal'
import { favouriteOf, gallerySlides, goodsOfCard, goodsOfDetail, isGone, priceOf } from './goodsRecord'
import { generateFixedRating } from './storeRating'

/**
 * Only the image for "20:7" matches an option, since the one variant has `propId` 20 and `valueId`
 * 7.
 */
const detail = {
  itemId: 9101,
  title: 'Mug',
  price: 3000,
  shopId: 8801,
  picUrls: ['a.jpg', 'b.jpg'],
  skuList: [{ skuId: 1, properties: [{ propId: 20, valueId: 7, valueName: '红' }] }],
  propertyImageList: [
    { properties: '20:7', imageUrl: 'red.jpg' },
    { properties: '20:8', imageUrl: 'nobody has it.jpg' },
    { properties: 'red', imageUrl: 'no option.jpg' },
  ],
}

test('converts the prices of cards and full records to fen', () => {
  const card = goodsOfCard({ itemId: 9101, title: 'Mug', price: '12.5', picUrls: ['a.jpg'], shopId: 8801 })
  // 12.5 yuan times 100 is 1250 fen, and a favourite must store the same amount.
  expect([priceOf(card), favouriteOf(card)?.itemPrice]).toEqual([1250, 1250])
  expect(priceOf(goodsOfCard({ itemId: 1, price: '询价' }))).toBeUndefined()
  expect(priceOf(goodsOfDetail(detail))).toBe(3000)
  const cheaper = goodsOfDetail({ ...detail, promotionPrice: 2500 })
  // A promotion price takes precedence over the normal price of 3000.
  expect([priceOf(cheaper), favouriteOf(cheaper)?.itemPrice]).toEqual([2500, 2500])
  expect(favouriteOf({ itemId: 9101, picUrls: [] })).toBeUndefined()
  // Some records have prices only for the variants of an item.
  const skuList = [{ promotion_price: 5500 }, {}, { promotionPrice: 5000 }]
  // `price: undefined` overrides the fixture's price, so only the variants are left. The one
  // without a price is dropped, and 5000 is lower than 5500.
  const simple = goodsOfDetail({ ...detail, price: undefined, skuList })
  expect([priceOf(simple), favouriteOf(simple)?.itemPrice]).toEqual([5000, 5000])
})

test('shows a slide with all images first, then the images of options that can be bought', () => {
  expect(gallerySlides(goodsOfDetail(detail)).map(({ url, pics, alt }) => [url, pics?.length, alt])).toEqual([
    ['a.jpg', 2, '商品图片集'],
    ['red.jpg', undefined, '红'],
  ])
  // `picUrls` is a string here, so the gallery falls back to `pictUrl`. The cast gets the wrong
  // type past the compiler.
  const single = { ...detail, picUrls: 'a.jpg' as never, pictUrl: 'main.jpg', propertyImageList: undefined }
  expect(gallerySlides(goodsOfDetail(single)).map(({ pics }) => pics)).toEqual([['main.jpg']])
  // A record without id, title and variants counts as gone, whatever else it contains.
  expect(isGone({ simpleDetail: true } as never)).toBe(true)
})

test('merges properties with the same id into one row, numeric ids first', () => {
  const properties = [
    { propId: 12, propName: 'Material', valueName: 'wool' },
    { propId: 3, propName: 'Brand', valueName: 'X' },
    { propId: 12, propName: 'Material', valueName: 'silk' },
  ]
  expect(propertyRows(properties).map(({ name, values }) => `${name} ${values}`)).toEqual([
    'Brand X',
    'Material wool,silk',
  ])
})

test.each([
  ['1', 4.5],
  ['1234', 4.9],
  ['SHOP_DEFAULT', 4.6],
])('store %s always has the same rating', (id, rating) => {
  // The metric changes only the last character of the hashed text, and so the hash by at most 3,
  // too little to alter the rounded result. For '1' and metric 0 the hash is 48131795: 4.5 +
  // 0.0224 * 0.5 = 4.511, rounded to 4.5.
  expect(([0, 1, 2, 3] as const).map((metric) => generateFixedRating(id, metric))).toEqual(
    Array(4).fill(rating),
  )
})
