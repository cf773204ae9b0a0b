/*
 * Tests the member's order of entries, the splitting into rows and the badge texts.
 */
import { localStorage } from '@/base/storage'

import { badgeText, makeDataRows, orderedEntries } from './categoryEntries'

const entries = [{ title: 'X' }, { title: 'Y' }, { title: 'Z', fixedIcon: true }]

// Unknown titles are dropped and repeated ones are kept. Z is fixed, so it is appended when the
// stored order lacks it: "Y_._X" gives YXZ.
test.each([
  ['Y_._X', {}, 'YXZ'],
  ['Y_._gone_._Y', {}, 'YYZ'],
  ['gone', {}, 'Z'],
  ['Y_._X', { isEdit: false }, 'XYZ'],
  [undefined, {}, 'XYZ'],
])('with the stored order %s and the settings %j, the entries are %s', (stored, more, titles) => {
  // Removes the order that the previous case stored.
  localStorage.clear()
  if (stored) localStorage.setItem('grid-category-editor-top', stored)
  const grid = { categoryConfigs: entries, isEdit: true, configKey: 'top', ...more }
  expect(
    orderedEntries(grid)
      .map(({ title }) => title)
      .join(''),
  ).toBe(titles)
})

test('all rows are full except the last one', () => {
  const rows = (size: unknown) => makeDataRows([...'abcdefghij'], size).map((row) => row.join(''))
  expect(rows(4)).toEqual(['abcd', 'efgh', 'ij'])
  // 0.5 is rounded down to 0 and "many" is not a number, so neither gives rows.
  expect([undefined, 0, 0.5, 'many'].flatMap(rows)).toEqual([])
})

test.each([
  ['index.none', 0],
  ['index.text', '0'],
  ['index.gone', ''],
  ['${index.many} new', '12 new'],
  [undefined, ''],
])('the badge for %s shows "%s"', (key, text) => {
  expect(badgeText(key, { index: { none: 0, text: '0', many: 12 } })).toBe(text)
})
