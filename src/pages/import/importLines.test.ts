import { importForecasts, unsavedLines, validateImportLine, type ImportLine } from './importLines'
import { taobaoItemId } from './taobaoItem'

const line: ImportLine = {
  orderNo: '88__2',
  expressNo: 'SF1',
  expressName: '-',
  goodsName: 'A',
  goodsAccount: '3',
  goodsPrice: '90',
}

test.each([
  ['is the total divided by the quantity', 4, { goodsAccount: '3', goodsPrice: '90' }, '30'],
  ['has two decimals', 2, { goodsAccount: '3', goodsPrice: '100' }, '33.33'],
  [
    'is the imported price for PDD, whose orders have a price per piece',
    3,
    { goodsAccount: '3', goodsPrice: '90' },
    '90',
  ],
  ['is the price as entered for one piece', 4, { goodsAccount: '1', goodsPrice: '12.50' }, '12.50'],
  ['is the price as entered for the quantity 0', 4, { goodsAccount: '0', goodsPrice: '90' }, '90'],
  ['is the price as entered if it is no number', 4, { goodsAccount: '3', goodsPrice: 'x' }, 'x'],
])('the declared unit price %s', (_, platform, change, itemPrice) => {
  const [forecast] = importForecasts([{ ...line, ...change }], platform, {})
  expect(forecast.detailList[0].itemPrice).toBe(itemPrice)
})

test('converts marketplace, order number, waybill number and cargo type for the back end', () =>
  expect(
    importForecasts(
      [{ ...line, cargoType: 'specialB', expressNo: 'ＳＦ 1528 8399 0441\u200B', orderNo: ' 88__2' }],
      2,
      {
        warehouseCode: 'W',
      },
    )[0],
  ).toMatchObject({
    firstWaybillNo: 'SF152883990441',
    waybillNo: 'SF152883990441',
    warehouseCode: 'W',
    plfCode: 'ds_jd',
    plfFullfillOrderno: '88',
    detailList: [{ itemName: 'A-特B' }],
  }))

test('sends no marketplace code for an unknown marketplace', () =>
  expect(importForecasts([line], 5, {})[0].plfCode).toBeUndefined())

test('creates one forecast for a parcel with goods of two orders', () => {
  const other = { ...line, orderNo: '89', goodsName: 'B', expressNo: 'SF1, SF2' }
  const forecasts = importForecasts([line, other], 1, {})
  expect(forecasts.map(({ firstWaybillNo, detailList }) => [firstWaybillNo, detailList.length])).toEqual([
    ['SF1', 2],
    ['SF2', 1],
  ])
})

test('keeps lines that were not saved, without their saved waybill numbers', () => {
  const other = { ...line, expressNo: 'SF2' }
  const results = [
    { firstWaybillNo: 'SF1', status: true },
    { firstWaybillNo: 'SF2', status: false },
  ]
  expect(
    unsavedLines(
      [
        { ...line, expressNo: 'ＳＦ１ ' },
        { ...other, expressNo: 'SF1、SF2' },
      ],
      results,
    ),
  ).toEqual([other])
  expect(validateImportLine({ ...line, expressNo: ' ' })).toBe('taobaoOrderSubmit.trackingNumber')
})

test.each([
  ['https://item.taobao.com/item.htm?spm=1&id=42', '42'],
  ['https://h5.m.taobao.com/awp/core/detail.htm?id=42#sku', '42'],
  ['tmall://page.tm/item?id=42', '42'],
  ['https://login.taobao.com/?ttid=1', ''],
  ['https://evil.example/item.htm?id=42', ''],
  ['https://login.taobao.com/?back=/item.htm?id=42', ''],
])('%s has the item id %p', (url, id) => expect(taobaoItemId(url, ['taobao.com'])).toBe(id))
