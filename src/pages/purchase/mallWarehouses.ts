import type { PurchaseWarehouse } from '@/pages/goods/warehouses'
import { mallApi } from '@/services/mallApi'

/** Loads the warehouses of the mall, which differ from those of the main back end. */
export async function loadMallWarehouses(): Promise<PurchaseWarehouse[]> {
  const { data } = await mallApi.queryWarehoustList({
    param: { thirdPartyType: 'Plk', pageNo: 0, pageSize: 20 },
  })
  if (!data) throw new Error('The response contains no warehouses')
  return data.map((warehouse) => ({ ...warehouse, orgAddress: warehouse.address }))
}

const defaultCode = 'QVYT-SZ'

/** Returns the warehouse of the last purchase, or else the default one, or else the first. */
export function preferredWarehouse(list: PurchaseWarehouse[], lastCode: string | null) {
  const findByCode = (code: string | null) =>
    code ? list.findLast(({ warehouseCode }) => warehouseCode === code) : undefined
  return findByCode(lastCode) ?? findByCode(defaultCode) ?? list[0]
}

/** Fills in missing fields from the warehouse's first contact. */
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
