/*
 * Runs the picking state against a mocked back end, mostly without rendering a list. The `open`
 * helper builds a picking with one selected parcel and a first set of counts, and returns
 * functions that load other counts and read the selected ids. The tests then change counts, tabs,
 * members or stored parcels and check which ids are left. Session and stored selection are shared
 * module state, so the order of calls within a test matters.
 */
import { renderHook } from '@testing-library/react-native'
import { useState } from 'react'

import { endSession, setSessionMember } from '@/base/session'
import { mainApi } from '@/services/mainApi'
import type { MemberPackage } from '@/services/mainApi/types'

import { deselectParcels, readSelectedParcels, storeSelectedParcels } from '../selectedParcels'
import { createParcelPicking } from './parcelPicking'
import { createSelection, useParcelChanges } from './selection'

jest.mock('@/i18n/language', () => ({ $t: (key: string) => key }))
// Photos are requested in the background only for parcels with a waybill number. The other two
// functions get their replies in each test.
jest.mock('@/services/mainApi', () => ({
  mainApi: {
    getPackageListStats: jest.fn(),
    queryMemberPackageByWarehouse: jest.fn(),
    getPackageImagePaths: jest.fn(async () => ({})),
  },
}))

const api = jest.mocked(mainApi)
/**
 * By default a parcel is in storage at GZ, so "select all" accepts it there. State '110' makes it
 * a parcel that hasn't arrived.
 */
const parcel = (id: number, warehouseCode = 'GZ', packageStatus = '120'): MemberPackage => ({
  id,
  warehouseCode,
  packageStatus,
})

/** Opens a list of purchase orders with these parcels, and loads its counts and warehouses. */
async function open(...orders: MemberPackage[][]) {
  // Returns the same rows for every query, so it's the picking itself that must leave out parcels
  // of other warehouses and states.
  const fetchPage = jest.fn(async (_: Record<string, unknown>) => ({ success: true, data: { list: orders } }))
  const picking = createParcelPicking({ fetchPage, parcelsOf: (order) => order })
  // Sets only the arrived count; the count of parcels that haven't arrived stays 0.
  const count = async (packageQty: number) => {
    api.getPackageListStats.mockResolvedValue({
      data: [{ statsGroupCode: 'TOBE_ORDERED', packageQty }],
    } as never)
    await picking.loadFigures()
  }
  api.queryMemberPackageByWarehouse.mockResolvedValue({
    data: [
      { warehouseCode: 'SZ', packageQty: 1 },
      { warehouseCode: 'GZ', packageQty: 2 },
    ],
  } as never)
  // The member is recorded before the selection is made, so that a later sign-in has somebody to
  // be compared with. Parcel 1 is selected before the counts go from 0 to 3, which must not clear
  // it.
  setSessionMember('anna')
  picking.followMember()
  picking.selection.add([parcel(1)])
  await count(3)
  // Object keys that are whole numbers come in ascending order, so the expected ids don't depend
  // on the order of selection.
  const picked = () => Object.keys(picking.selection.get().parcels)
  return { picking, fetchPage, count, picked }
}

test('"select all" selects the parcels that can be shipped from the fullest or the selected warehouse, and clears the selection the second time', async () => {
  const { picking, fetchPage, picked } = await open(
    [parcel(2), parcel(3, 'SZ'), parcel(4, 'GZ', '110')],
    [parcel(5, '')],
  )
  await picking.selectAll()
  expect(fetchPage.mock.lastCall![0].warehouseCode).toBe('GZ')
  // GZ has 2 parcels and SZ has 1, so GZ is used. Parcel 3 is at SZ and parcel 4 is in state
  // '110'; parcel 5 has no warehouse, which fits any of them.
  expect(picked()).toEqual(['2', '5'])
  await picking.selectAll()
  expect(picked()).toEqual([])
  picking.chooseWarehouse('SZ')
  await picking.selectAll()
  expect(picked()).toEqual(['3', '5'])
})

test('"select all" loads the warehouses again if they failed to load with the list', async () => {
  const fetchPage = async () => ({ success: true, data: { list: [[parcel(2)]] } })
  api.getPackageListStats.mockRejectedValue(new Error('offline'))
  // Only the first request fails. `loadFigures` uses it up, so the request made by `selectAll`
  // gets the warehouse.
  api.queryMemberPackageByWarehouse.mockRejectedValueOnce(new Error('offline'))
  api.queryMemberPackageByWarehouse.mockResolvedValueOnce({
    data: [{ warehouseCode: 'GZ', packageQty: 1 }],
  } as never)
  const picking = createParcelPicking({ fetchPage, parcelsOf: (order) => order })
  await picking.loadFigures()
  await picking.selectAll()
  expect(Object.keys(picking.selection.get().parcels)).toEqual(['2'])
})

test('the selection is cleared after a sign-in of another member, and when parcels may have changed', async () => {
  const { picking, count, picked } = await open()
  // The counts have loaded for the first time after the selection was made.
  expect(picked()).toEqual(['1'])
  // Adds parcel 1 before each step, so a selection cleared by the previous step can't affect the
  // result.
  const isLeftAfter = async (what: () => unknown) => {
    picking.selection.add([parcel(1)])
    await what()
    return picked().length > 0
  }
  const signInAgainAs = (member: string) => () => {
    endSession({ isExpired: true })
    setSessionMember(member)
    picking.followMember()
  }
  expect(await isLeftAfter(signInAgainAs('anna'))).toBe(true)
  expect(await isLeftAfter(signInAgainAs('ben'))).toBe(false)

  // The counts are still 3 from `open`, so nothing has changed. The step from 3 to 4 on the first
  // tab is a change and clears the selection.
  expect(await isLeftAfter(() => count(3))).toBe(true)
  expect(await isLeftAfter(() => count(4))).toBe(false)
  // Parcels may arrive while the member is away, but if there are fewer, a selected one may have been ordered.
  picking.selection.replace([parcel(1)])
  // Holds for the next counts only. From 4 to 5 the parcel stays selected, but "select all" turns
  // off because the new parcel isn't in the selection.
  picking.expectArrivals()
  expect(await isLeftAfter(() => count(5))).toBe(true)
  expect(picking.selection.get().all).toBe(false)
  // Needed again, since the previous counts reset it. Now 4 is fewer than 5.
  picking.expectArrivals()
  expect(await isLeftAfter(() => count(4))).toBe(false)
  expect(await isLeftAfter(() => picking.chooseTab('110'))).toBe(false)
  // On the other tabs, changed counts only clear the selection after a return to the app.
  expect(await isLeftAfter(() => count(3))).toBe(true)
  picking.expectArrivals()
  expect(await isLeftAfter(() => count(2))).toBe(false)
})

test('all lists deselect the parcels that were ordered or removed from the form, and no others', async () => {
  const { picking, count, picked } = await open()
  const { selection } = picking
  // Stands for a second list with its own selection. `useState` keeps the same selection across
  // renders, and both selections listen for deselected parcels.
  const { result: home } = renderHook(() => {
    const [other] = useState(createSelection)
    useParcelChanges(selection)
    useParcelChanges(other)
    return other
  })
  selection.replace([parcel(1), parcel(2), parcel(3)])
  home.current.replace([parcel(3), parcel(4)])
  const params = home.current.storeForForm()
  const ofHome = () => Object.keys(home.current.get().parcels)
  expect([picked(), ofHome()]).toEqual([
    ['1', '2', '3'],
    ['3', '4'],
  ])

  // Parcel 3 is in both selections and must leave both, although only the second one was stored
  // for the form.
  const afterRemoval = deselectParcels(readSelectedParcels(params.picked), { ids: [3], isOrdered: false })
  expect([picked(), ofHome()]).toEqual([['1', '2'], ['4']])
  // The form also has the remaining parcels after a reload of the browser tab.
  const [rest, ...others] = readSelectedParcels(afterRemoval.picked)
  expect([rest.id, others]).toEqual([4, []])

  // Puts parcel 4 in both selections, so that the order has to remove it from each.
  selection.add([rest])
  deselectParcels([rest], { isOrdered: true })
  expect([picked(), ofHome(), readSelectedParcels()]).toEqual([['1', '2'], [], []])
  // Two parcels remain in the first selection, which keeps "select all" on. The other one is
  // empty, which turns it off.
  expect([selection.get().all, home.current.get().all]).toEqual([true, false])
  // Without this call, the step from 3 to 2 would clear the selection on the first tab.
  picking.expectNewCounts()
  await count(2)
  expect(picked()).toEqual(['1', '2'])
})

test("browser tabs don't use each other's selection", async () => {
  const { picking } = await open()
  picking.selection.replace([parcel(1), parcel(2)])
  const { picked } = picking.selection.storeForForm()
  const ids = () => readSelectedParcels(picked).map(({ id }) => id)
  expect(ids()).toEqual([1, 2])
  // Another browser tab stores its own selection, so the key of parcels 1 and 2 no longer matches
  // and reads nothing.
  storeSelectedParcels({ 3: parcel(3) })
  expect(ids()).toEqual([])
  // Of the two parcels passed, 3 is removed and 1 remains, which is the single parcel read without
  // a key.
  deselectParcels([parcel(1), parcel(3)], { ids: [3], isOrdered: false })
  expect(readSelectedParcels()).toHaveLength(1)
})
