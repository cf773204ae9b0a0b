/*
 * Checks how declared goods are read from the different shapes of a parcel record, and how their
 * total value is computed.
 */
import { declaredTotal, emptyLine, parseDeclaredLines } from './declaredLines'

const line = (itemName: string, itemQty = '', itemPrice = '', itemEnName = '') => ({
  itemName,
  itemEnName,
  itemQty,
  itemPrice,
})

// In the comma-separated case, two prices yield two lines, so the third name and quantity are
// dropped.
test.each([
  [
    'its list of goods, whose names may contain commas',
    {
      memberPackageDetailList: [{ itemName: '雨衣,蓝色', itemQty: 1 as never, itemPrice: '45' }],
      itemName: '雨衣,蓝色',
      itemPrice: '45',
    },
    [line('雨衣,蓝色', '1', '45')],
  ],
  [
    'the alternative list of goods',
    { memberPackageDetailList: [], detailList: [line('鞋', '2', '5', 'Shoes')] },
    [line('鞋', '2', '5', 'Shoes')],
  ],
  [
    'comma-separated fields, with one line per price',
    { itemName: '鞋,帽,伞', itemQty: '1,2,3', itemPrice: '5,7' },
    [line('鞋', '1', '5'), line('帽', '2', '7')],
  ],
  ['a name only', { itemName: '鞋' }, [line('鞋')]],
  ['an empty record', {}, [emptyLine]],
])('the declared goods are parsed from %s', (_, parcel, lines) => {
  expect(parseDeclaredLines(parcel)).toEqual(lines)
})

// The lines add 3 × 0.1, 0 × 9 and 2 × 1.5, which makes 3.3. Plain floating-point arithmetic would
// already turn 3 × 0.1 into 0.30000000000000004.
test('the total has no rounding errors, and incomplete amounts count as the number at their start', () => {
  expect(declaredTotal([line('', '3', '0.1'), line('', '', '9'), line('', '2.', '1.5x')])).toBe(3.3)
})
