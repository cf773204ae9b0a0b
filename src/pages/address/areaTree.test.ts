/*
 * Runs the area tree against a small in-memory library, with fake timers standing in for the tap
 * delay. The helper starts each tree before returning it, and the library answers through
 * promises, so a test advances the clock by 0 ms before it reads the first column. The tests then
 * tap, search, type and confirm through the tree's own methods, and check the recorded requests,
 * the order of the callbacks and the resulting state.
 */
import type { AreaNode } from '@/services/mainApi/types'

import { areaLabel } from './areaTexts'
import { createAreaTree, type AreaTreeOptions } from './areaTree'

/**
 * An empty object is a place without children: its level still loads successfully, as an empty
 * list.
 */
type Library = { [name: string]: Library }

/**
 * Entries are matched by name, so the results of `path`, which have no ids, can be found in the
 * library.
 */
const keyMap = { text: 'divisionName', value: 'divisionName' }
const japan: Library = { 日本: { 大阪府: { 大阪市: { 北区: {} } } } }
const path = (...names: string[]) => names.map((divisionName) => ({ divisionName }))

beforeEach(() => {
  jest.useFakeTimers()
  jest.spyOn(console, 'warn').mockReturnValue()
})
afterEach(() => jest.useRealTimers())

/** Creates an area tree with a small library whose requests can fail. */
function tree(library: Library, options: AreaTreeOptions = {}) {
  // Children by parent id, starting with 0, the id of the tree's root. Each node takes the current
  // size as its id, so ids run 1, 2, 3 and stay unique.
  const below = new Map<AreaNode['id'], Library>([[0, library]])
  const codes: Record<string, string> = { 中國臺灣: 'TW', 中国香港: 'HK' }
  const network = { fails: false }
  const requests: [parent: AreaNode['id'], level: number][] = []
  const fetchNodeFn: AreaTreeOptions['fetchNodeFn'] = async ({ parentId, divisionLevel }) => {
    // Recorded before the failure check, so failed attempts count as requests too.
    requests.push([parentId, divisionLevel])
    if (network.fails) return { success: false }
    const data = Object.entries(below.get(parentId)!).map(([divisionName, inner]): AreaNode => {
      const id = below.size
      below.set(id, inner)
      return { id, divisionName, aliasName: divisionName, code: codes[divisionName] }
    })
    return { success: true, data }
  }
  const events: string[] = []
  const area = createAreaTree({
    keyMap,
    fetchNodeFn,
    onChange: (value) => events.push(`change ${value.map(({ divisionName }) => divisionName)}`),
    onInitTreeSuccess: () => events.push('ready'),
    ...options,
  })
  const advance = (milliseconds = 0) => jest.advanceTimersByTimeAsync(milliseconds)
  const labels = (column: number) => area.get().columns[column]?.map((node) => areaLabel(node, keyMap))
  area.start()
  return { area, requests, events, network, advance, labels }
}

test('loads each level once, as soon as the member has stopped tapping', async () => {
  const { area, requests, network, advance, labels } = tree(
    { 日本: japan.日本, 中國臺灣: {}, 中国香港: {} },
    { fixLevel: 4 },
  )
  await advance()
  expect(labels(0)).toEqual(['臺灣', '日本', '香港'])
  area.openPopup()
  area.bindChange(0, 2)
  await advance(100)
  // This tap restarts the 300 ms delay, so row 2 never loads its children, and after 299 ms only
  // the countries have been requested.
  area.bindChange(0, 1)
  await advance(299)
  expect(requests).toEqual([[0, 1]])
  network.fails = true
  await advance(1)
  expect(area.get()).toMatchObject({ nextLevelStatus: 'failed', selectedIndexes: [1] })

  network.fails = false
  // The first tap repeats the failed level 2, the second finds it loaded, and the next two load
  // levels 3 and 4. The last tap is at the deepest level and requests nothing.
  for (const column of [0, 0, 1, 2, 3]) {
    area.bindChange(column, column ? 0 : 1)
    await advance(300)
  }
  expect(requests.map(([, level]) => level)).toEqual([1, 2, 2, 3, 4])
  expect(labels(3)).toEqual(['北区'])
  area.onConfirmClick()
  expect(area.getValue()).toMatchObject(path('日本', '大阪府', '大阪市', '北区'))
})

// In 日本,東京都 the miss is the last entry, so one entry stays. With 港区 after it, the miss is in the
// middle, so two stay.
test.each([
  ['keeps a path that the library contains', path('日本', '大阪府'), japan, ['ready']],
  ['removes an unknown last entry', path('日本', '東京都'), japan, ['change 日本', 'ready']],
  [
    'removes what follows an unknown entry',
    path('日本', '東京都', '港区'),
    japan,
    ['change 日本,東京都', 'ready'],
  ],
  ['keeps an unknown country', path('法国'), japan, ['ready']],
  ['accepts an empty value', [], japan, ['ready']],
  ['removes everything if the shop has no countries', path('日本', '大阪府'), {}, ['change ', 'ready']],
])('at the start, %s', async (_, value, library, expected) => {
  const { events, advance } = tree(library, { value })
  await advance()
  expect(events).toEqual(expected)
})

test('keeps the value if the library fails to load, and loads it at the next opening', async () => {
  const { area, events, network, advance } = tree(japan, { value: path('日本', '大阪府', '大阪市') })
  // `start` has already requested the countries by now, so that request succeeds and level 2 is
  // the first to fail.
  network.fails = true
  await advance()
  area.openPopup()
  await advance()
  // Confirming without a tap leaves the value unchecked, which is why the next opening searches
  // the library again.
  expect(area.onConfirmClick()).toBe(true)
  expect(events).toEqual(['change 日本,大阪府,大阪市'])
  network.fails = false
  area.openPopup()
  await advance()
  expect(events.slice(1)).toEqual(['ready'])
  expect(area.get().selectedIndexes).toEqual([0, 0, 0])
})

test('restores the confirmed path if the member closes the picker', async () => {
  const { area, advance } = tree({ 日本: japan.日本, 法国: {} })
  await advance()
  area.openPopup()
  area.search('法')
  area.onConfirmClick()
  // No country matches, so nothing is selected and confirming keeps 法国.
  area.search('no such place')
  area.onConfirmClick()
  area.openPopup()
  area.bindChange(0, 0)
  area.cancel()
  expect(area.get().selected).toMatchObject(path('法国'))
})

test('requires province and city if a place is typed, and locks a selected province', async () => {
  const typed = jest.fn()
  const { area, events, advance } = tree({ 法国: {}, 日本: japan.日本 }, { onCustomInputFormChange: typed })
  await advance()
  area.openPopup()
  area.bindChange(0, 1)
  await advance(300)
  area.toggleInputForm()
  expect(area.isProvinceLocked()).toBe(false)
  area.type({ inputProvince: '東京都' })
  expect(area.onConfirmClick()).toBe(false)
  area.type({ inputCity: '港区' })
  expect(area.onConfirmClick()).toBe(true)
  expect(events).toContain('change 日本')
  expect(typed).toHaveBeenCalledWith({ inputProvince: '東京都', inputCity: '港区', inputDistrict: '' })

  area.openPopup()
  area.bindChange(0, 1)
  // No wait is needed, because the provinces of 日本 were loaded before the first confirmation.
  area.bindChange(1, 0)
  area.toggleInputForm()
  expect(area.isProvinceLocked()).toBe(true)
})
