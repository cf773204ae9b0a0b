/*
 * Tests the functions that format addresses, label fees and turn order lines into parcels. The
 * address fixtures build on each other, and one table checks the contact line, the address line
 * and the copied text of each.
 */
import { contactLine, copiedAddress, addressLine, type CollectionAddress } from './collectionAddress'
import { inboundKilograms, parcelsOf, serviceChargeLabel } from './model'

// Translations return their key, so the expected labels are keys and do not depend on a language.
jest.mock('@/i18n/language', () => ({ $t: (key: string) => key, currentLanguage: () => 'zh-CN' }))

/**
 * The dash as district counts as no name, so the expected text goes on to the area, Daan.
 */
const home: CollectionAddress = {
  userRealname: '王小明',
  userMobile: '0912345678',
  country: 'Taiwan',
  city: 'Taipei',
  district: '-',
  area: 'Daan',
  detailAddress: 'Road 1',
}
/**
 * Keeps the member's fields from home on purpose for the comparison: none of them may show up
 * beside those of the contact.
 */
const warehouse: CollectionAddress = {
  ...home,
  warehouseName: 'Guangzhou',
  concatInfos: [
    { contactName: 'Li', contactMobile: '139', country: 'China', district: 'Baiyun', address: 'Gate 5' },
  ],
}
/**
 * Has no contact, so the short code appears where a phone number would be.
 */
const site: CollectionAddress = {
  siteName: 'Shop',
  siteCode: 'T7',
  shortCode: 'S1',
  country: 'Taiwan',
  address: 'Road 2',
}

// The home has no province: the address line shows a space in its place, the copied text nothing.
// The copied text of the home starts with two empty lines because it leaves out the member's name
// and number.
test.each([
  [
    'a member’s home',
    home,
    false,
    '王小明  0912345678',
    'Taiwan- -Taipei-Daan Road 1',
    '\n\nTaiwan--Taipei-Daan  Road 1',
  ],
  // The region of the contact replaces the whole region: there is no Taipei in China.
  ['a warehouse', warehouse, false, 'Li  139', 'China- - -Baiyun Gate 5', 'Li\n139\nChina---Baiyun  Gate 5'],
  ['a pickup site', site, true, 'Shop(T7)  S1', 'Taiwan- -  Road 2', 'Shop(T7)\nS1\nTaiwan--  Road 2'],
])('formats the address of %s', (_, address, isPickupSite, contact, line, copied) => {
  // The contact line contains non-breaking spaces, which are swapped for ordinary ones to match
  // the table.
  expect(contactLine(address, isPickupSite).replace(/\u00a0/g, ' ')).toBe(contact)
  expect(addressLine(address)).toBe(line)
  expect(copiedAddress(address, isPickupSite)).toBe(copied)
})

// A rate is a fraction, so 0.035 reads 3.5%. An empty type is treated as a rate, an unknown one
// gets no label.
test.each([
  [{ serviceChargeType: 'rate', serviceChargeConfig: 0.035 }, 'parcelOrderDetail.serviceCharge3.5%'],
  [{ serviceChargeType: '', serviceChargeConfig: '0.07' }, 'parcelOrderDetail.serviceCharge7%'],
  [{ serviceChargeType: 'fixed', serviceChargeConfig: 15 }, 'parcelOrderDetail.fixedFee'],
  [{ serviceChargeType: 'other' }, ''],
])('labels the fee %j "%s"', (snapshot, label) => expect(serviceChargeLabel(snapshot)).toBe(label))

test('gives each parcel its own weight, warehouse and photos', () => {
  const details = [
    { id: 1, firstWaybillNo: 'A', weight: '1000', ownerCode: 'OWN' },
    { id: 2, firstWaybillNo: 'A', weight: 250 },
    { id: 3, firstWaybillNo: 'B', warehouseName: 'Yiwu' },
  ]
  // No parcel has the number "gone", so that photo must end up nowhere.
  const photos = ['A', 'B', 'gone'].map((firstWaybillNo) => ({ firstWaybillNo, url: firstWaybillNo }))
  const parcels = parcelsOf({ details, warehouseName: 'Guangzhou' }, photos as any)
  // 1000 and 250 grams, with the missing third weight as 0, make 1.25 kilograms.
  expect(inboundKilograms(details)).toBe(1.25)
  expect(parcels.map(({ imagePaths }) => imagePaths?.map(({ url }) => url))).toEqual([[], ['A'], ['B']])
  expect(parcels.map(({ warehouseName }) => warehouseName)).toEqual(['Guangzhou', 'Guangzhou', 'Yiwu'])
  expect(parcels[0]).toMatchObject({ companyCode: 'OWN', grossWeight: '1000' })
})
