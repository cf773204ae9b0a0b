import type { PurchaseWarehouse } from '@/pages/goods/warehouses'
import { mallApi } from '@/services/mallApi'

const notes = ['（务必要写上哦）', '（務必要寫上哦）']
const placesOfCode = ['你的會員', '您的會員ID', '你的会员', '您的会员ID']

function withCode(text: string, memberCode: string): string {
  let result = text.replaceAll('{ClientID}', () => memberCode)
  for (const note of notes) result = result.replaceAll(note, '')
  for (const place of placesOfCode) result = result.replaceAll(place, () => memberCode)
  return result
}

/** The mall's own list of warehouses, with the member's code where the texts leave a place for it. */
export async function loadMallWarehouses(memberCode: string): Promise<PurchaseWarehouse[]> {
  const { data } = await mallApi.queryWarehoustList({
    param: { thirdPartyType: 'Plk', pageNo: 0, pageSize: 20 },
  })
  if (!data) throw new Error('no warehouses')
  const list: PurchaseWarehouse[] = JSON.parse(JSON.stringify(data), (_, value) =>
    typeof value === 'string' ? withCode(value, memberCode) : value,
  )
  return list.map((warehouse) => ({ ...warehouse, orgAddress: warehouse.address }))
}

const usual = 'QVYT-SZ'

/** The warehouse of the last purchase, else the usual one, else the first. */
export function preferredWarehouse(list: PurchaseWarehouse[], wanted: string | null) {
  const withThatCode = (code: string | null) =>
    code ? list.findLast(({ warehouseCode }) => warehouseCode === code) : undefined
  return withThatCode(wanted) ?? withThatCode(usual) ?? list[0]
}

/** A record whose gaps are filled from its first contact. */
export function completeWarehouse(warehouse: PurchaseWarehouse): PurchaseWarehouse {
  const contact = warehouse.concatInfos?.[0]
  return {
    ...warehouse,
    warehouseName: warehouse.warehouseName || warehouse.wareHouseName,
    country: warehouse.country || contact?.country || '',
    city: warehouse.city || contact?.city || '',
    district: warehouse.district || contact?.district || '',
    address: warehouse.address || contact?.address || '',
    contactName: warehouse.contactName || contact?.contactName,
    contactMobile: warehouse.contactMobile || contact?.contactMobile,
  }
}
