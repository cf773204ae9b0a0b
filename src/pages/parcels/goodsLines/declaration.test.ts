/*
 * Checks how `saveDeclaration` decides whether a correction was saved when the response to the
 * update is lost. The update call is made to reject, and the parcel returned by the following
 * lookup determines the expected result.
 */
import { RequestError } from '@/services/response'
import { mainApi } from '@/services/mainApi'

import { saveDeclaration } from './declaration'

// Jest hoists this above the imports, so `declaration.ts` gets the same empty object that each
// case fills below.
jest.mock('@/services/mainApi', () => ({ mainApi: {} }))

const goods = { itemName: '杯子', itemEnName: '', itemQty: '2', itemPrice: '15' }

test.each([
  ['a saved correction counts as saved', {}, true],
  [
    'a correction also counts as saved if the back end returns its amounts as numbers',
    { memberPackageDetailList: [{ ...goods, itemQty: 2 }] },
    true,
  ],
  [
    'a correction counts as failed if the parcel still has its former goods',
    { memberPackageDetailList: [{ ...goods, itemQty: '1' }] },
    false,
  ],
  [
    'a correction counts as failed if the parcel has another customs code',
    { itemCustomsCode: '6402' },
    false,
  ],
])('after a lost response, %s', async (_, record, isSaved) => {
  // By default the parcel matches the correction, so each failing case differs in a single field.
  const parcel = {
    memberPackageDetailList: [goods],
    customerRemark: 'gift',
    itemCustomsCode: '6912',
    ...record,
  }
  Object.assign(mainApi, {
    packageUpdate: () => Promise.reject(new RequestError('lost', 0, '/')),
    getParceDetailInfo: async () => ({ status: 'SUCCESS', data: parcel }),
  })
  const saved = saveDeclaration({ id: 1, detailList: [goods], remark: 'gift', itemCustomsCode: '6912' })
  // A rejection and a reply without success both count as not saved.
  expect(await saved.then(({ success }) => success).catch(() => false)).toBe(isSaved)
})
