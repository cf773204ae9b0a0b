import { RequestError } from '@/services/response'
import { mainApi } from '@/services/mainApi'

import { saveDeclaration } from './declaration'

jest.mock('@/services/mainApi', () => ({ mainApi: {} }))

const goods = { itemName: '杯子', itemEnName: '', itemQty: '2', itemPrice: '15' }

test.each([
  ['is saved', {}, true],
  ['is saved, with amounts as numbers', { memberPackageDetailList: [{ ...goods, itemQty: 2 }] }, true],
  ['holds what it held before', { memberPackageDetailList: [{ ...goods, itemQty: '1' }] }, false],
  ['holds another customs code', { itemCustomsCode: '6402' }, false],
])('a correction whose answer was lost: the parcel %s', async (_, held, hasWorked) => {
  const parcel = {
    memberPackageDetailList: [goods],
    customerRemark: 'gift',
    itemCustomsCode: '6912',
    ...held,
  }
  Object.assign(mainApi, {
    packageUpdate: () => Promise.reject(new RequestError('lost', 0, '/')),
    getParceDetailInfo: async () => ({ status: 'SUCCESS', data: parcel }),
  })
  const saved = saveDeclaration({ id: 1, detailList: [goods], remark: 'gift', itemCustomsCode: '6912' })
  expect(await saved.then(({ success }) => success).catch(() => false)).toBe(hasWorked)
})
