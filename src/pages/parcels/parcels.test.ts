/*
 * Checks the helpers behind the parcel screens by passing them plain objects and comparing what
 * they return, so no screen is rendered. The cases cover sums over goods fields, forecasts built
 * from the batch and single forms, the time range of an order tab and the choice of a warehouse.
 * Messy member input, such as full-width characters, doubled separators and missing values, is the
 * main concern. The tests share just the warehouse constant and can run in any order.
 */
import dayjs from 'dayjs'

import {
  batchForecasts,
  batchTotal,
  emptyBatch,
  emptySingle,
  newLine,
  singleForecasts,
} from './forecast/forecast'
import { declaredValue, formatPackageList, splitFormatNumber, totalWeight } from './model'
import { getTimeRange } from './list/orderTabs'
import { fullestWarehouse } from './warehouseSheet'

/**
 * Both fields must reach each forecast unchanged, so the forecast tests spread this object into
 * what they expect.
 */
const warehouse = { warehouseCode: 'QVYT-SZ', warehouseName: '深圳仓' }

test('empty parts of comma-separated goods fields are ignored', () => {
  const parcel = { id: 1, itemName: '杯子,,线', itemPrice: '10,20,', itemQty: '1,,2', packageStatus: '120' }
  // Prices are summed without regard to quantities: 10 + 20 = 30, while the quantities 1 and 2
  // give 3 and the two names give 2. An unknown status yields an empty name. The expected state
  // name contains the code point U+2F0A, which looks like an ordinary character but isn't equal to
  // it, so retyping the text would break the comparison.
  expect(formatPackageList([parcel, { id: 2, packageStatus: '555' }])).toEqual([
    { ...parcel, stateName: '中转\u2F0A库', itemAllPrice: 30, itemNumber: 3, itemTypeLength: 2 },
    { id: 2, packageStatus: '555', stateName: '', itemAllPrice: 0, itemNumber: 0, itemTypeLength: 0 },
  ])
})

test('weights and amounts have no rounding errors', () => {
  // The sum is divided by 1000: 1234 + 1000 = 2234 becomes '2.234'. Numeric strings count, and a
  // missing weight adds nothing.
  expect(totalWeight([{ id: 1, grossWeight: 1234 }, { id: 2, grossWeight: '1000' }, { id: 3 }])).toBe('2.234')
  // In plain floating-point arithmetic, 10.1 * 3 is 30.299999999999997, which `toBe` would reject.
  expect(
    declaredValue([
      { itemPrice: '10.1', itemQty: '3' },
      { itemPrice: '', itemQty: '2' },
    ]),
  ).toBe(30.3)
  // The price counts once per waybill: three waybills at 10.1 make 30.3.
  expect(batchTotal({ ...emptyBatch, itemPrice: '10.1', firstWaybillNos: 'a b c' })).toBe(30.3)
  expect(batchTotal({ ...emptyBatch, itemQty: '2' })).toBe(20)
  // A quantity that isn't a number isn't taken for 0, so code that shows the total must expect
  // NaN.
  expect(batchTotal({ ...emptyBatch, itemQty: 'two' })).toBeNaN()
  // `map` also passes the index and the array, so an optional second parameter of this function
  // would change these results.
  expect([12.5, 0, undefined].map(splitFormatNumber)).toEqual([
    ['12', '5'],
    ['0', ''],
    ['0', ''],
  ])
})

// Names are paired with waybills by position after duplicates are dropped: in the second case B is
// the second distinct number and gets 'y', not 'z'. Waybills beyond the last name get the first
// name, as SF4 gets 'x'. Spaces separate waybills but not names, so 'Blue cup' stays whole.
test.each([
  ['sf1001, SF2002;sf1001 yt3', 'Cable，Shoes', { SF1001: 'Cable', SF2002: 'Shoes', YT3: 'Cable' }],
  ['A\nA\nB', 'x\ny\nz', { A: 'x', B: 'y' }],
  ['A\u3000B', 'Blue cup', { A: 'Blue cup', B: 'Blue cup' }],
  [', ;', 'x', {}],
  ['ＳＦ１、ＳＦ２；SF3\u200B\n\u202DSF4\u202C', 'x；y', { SF1: 'x', SF2: 'y', SF3: 'x', SF4: 'x' }],
])('the waybills %j with the goods names %j become forecasts', (firstWaybillNos, goodsNames, expected) => {
  const forecasts = batchForecasts({ ...emptyBatch, firstWaybillNos, goodsNames }, warehouse)
  expect(
    Object.fromEntries(forecasts.map((one) => [one.firstWaybillNo, one.detailList[0].itemName])),
  ).toEqual(expected)
  // Each waybill of a batch is a parcel of one piece. For the input of separators alone, this loop
  // has nothing to check.
  for (const forecast of forecasts) expect(forecast).toMatchObject({ ...warehouse, forecastTotalPiece: 1 })
})

test('the pieces of a parcel contain the same goods, but each has its own number and remark', () => {
  const form = {
    ...emptySingle,
    firstWaybillNo: 'yt900',
    remark: 'for one piece only',
    detailList: [{ ...newLine, itemName: 'cable', category: 'Electronics' }, newLine],
  }
  // The category is appended to the name with a hyphen. The untouched second line is kept, and
  // without a category it gets no hyphen.
  const detailList = [
    { itemName: 'cable-Electronics', itemEnName: '', itemQty: '1', itemPrice: '10' },
    { itemName: '', itemEnName: '', itemQty: '1', itemPrice: '10' },
  ]
  const shared = { ...warehouse, waybillNo: 'YT900', detailList }
  expect(singleForecasts(form, warehouse)).toEqual([
    { ...shared, firstWaybillNo: 'YT900', remark: 'for one piece only', forecastTotalPiece: 1 },
  ])
  // Here a space inside a number is removed, whereas the batch form would split the number there.
  const several = singleForecasts({ ...form, firstWaybillNo: 'ＹＴ 900；yt 901' }, warehouse)
  expect(several.map(({ firstWaybillNo }) => firstWaybillNo)).toEqual(['YT900', 'YT901'])
  const pieces = [
    { subOrderNo: 'ｙｔ900－1 ', remark: 'fragile' },
    { subOrderNo: null, remark: null },
  ]
  // Each piece's own number and remark replace those of the form, even if they are null, which
  // becomes an empty string. `waybillNo` still links the pieces.
  expect(singleForecasts({ ...form, totalQty: 2, pieces }, warehouse)).toEqual([
    { ...shared, firstWaybillNo: 'YT900-1', remark: 'fragile', forecastTotalPiece: 2 },
    { ...shared, firstWaybillNo: '', remark: '', forecastTotalPiece: 2 },
  ])
})

test('numbers of pieces that were generated from a waybill follow its correction', () => {
  // Only the old waybill followed by a hyphen and nothing but digits counts as generated.
  // 'SF9900-1A' has a letter at the end and 'SF99001' has no hyphen, so both stay as they are.
  const numbers = ['SF9900-1', 'SF9900-12', 'SF9900-1A', 'SF99001', 'YT5', null]
  const form = {
    ...emptySingle,
    firstWaybillNo: 'SF9911',
    totalQty: numbers.length,
    pieces: numbers.map((subOrderNo) => ({ subOrderNo, remark: 'SF9900-1' })),
    piecesWaybill: 'SF9900',
  }
  const forecasts = singleForecasts(form, warehouse)
  expect(forecasts.map(({ firstWaybillNo }) => firstWaybillNo)).toEqual([
    'SF9911-1',
    'SF9911-12',
    'SF9900-1A',
    'SF99001',
    'YT5',
    '',
  ])
  // A remark keeps its text even if it looks like a generated number.
  expect(forecasts[0]).toMatchObject({ waybillNo: 'SF9911', remark: 'SF9900-1' })
})

test.each([
  ['yesterday', '2024-03-01', '2024-02-29 00:00:00', '2024-02-29 23:59:59'],
  // In the shop's time zone, the 18th may already have begun.
  ['today', '2024-03-17', '2024-03-17 00:00:00', '2024-03-18 23:59:59'],
  ['month', '2024-03-31', '2024-03-01 00:00:00', '2024-04-01 23:59:59'],
] as const)('the tab "%s" on %s lists orders from %s to %s', (tab, today, createTimeBegin, createTimeEnd) => {
  // The day is passed in, so the result doesn't depend on the clock. "month" also runs to the end
  // of the following day, here into April.
  expect(getTimeRange(tab, dayjs(today))).toEqual({ createTimeBegin, createTimeEnd })
})

test('the first of several equally full warehouses is selected, and none if all are empty', () => {
  const option = (value: string, packageQty: number) => ({ label: value, value, packageQty })
  // The best option changes only for a larger count: A (2), then B (5), and C's 5 doesn't exceed
  // B's.
  expect(fullestWarehouse([option('', 0), option('A', 2), option('B', 5), option('C', 5)])?.value).toBe('B')
  expect(fullestWarehouse([option('', 0), option('A', 0)])).toBeUndefined()
})
