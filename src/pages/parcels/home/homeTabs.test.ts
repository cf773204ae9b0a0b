/*
 * Checks which parcels can be selected together and how counts appear in tab labels.
 */
import { canJoin, homeTabOptions, noCounts } from './homeTabs'

// Returns the key without its prefix, so the expected labels do not depend on a language.
jest.mock('@/i18n/language', () => ({ $t: (key: string) => key.replace('text.', '') }))

test('parcels can join a shipping order if their warehouse is the same or unknown', () => {
  const parcel = (warehouseCode?: string) => ({ id: 1, warehouseCode })
  expect(canJoin([], parcel('A'))).toBe(true)
  expect(canJoin([parcel('A')], parcel('A'))).toBe(true)
  expect(canJoin([parcel('A')], parcel('B'))).toBe(false)
  expect(canJoin([parcel('A')], parcel())).toBe(true)
  expect(canJoin([parcel()], parcel('B'))).toBe(true)
  expect(canJoin([parcel(), parcel('A')], parcel('B'))).toBe(false)
})

test('tabs show their count, unless it is 0', () => {
  const labels = (counts: typeof noCounts) => homeTabOptions(counts).map(({ label }) => label)
  expect(labels(noCounts)).toEqual(['all', 'notInStorage', 'inStorage', 'canApply'])
  // The first tab adds both counts, 0 + 7, and the last two share the count of arrived parcels.
  expect(labels({ notArrived: 0, arrived: 7 })).toEqual([
    'all(7)',
    'notInStorage',
    'inStorage(7)',
    'canApply(7)',
  ])
})
