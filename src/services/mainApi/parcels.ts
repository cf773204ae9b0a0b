/*
 * Declares the requests for a member's parcels, the shop's warehouses, delivery addresses, pickup
 * points and the library of regions. Entries combine a path, fixed or computed for each call, with
 * options that shape the body, name a cache and list the fields to translate. Where two entries
 * share a path, they differ in the body they build or in what they translate. Writes to parcels
 * name the parcel caches as stale, so that lists loaded before the change are not taken for
 * current.
 */
import { getShopId, joinUrl } from '@/config/site'

import type { PageList, PageListRequest, PageListResult } from '../response'
import { apiBase, cutPath } from './addresses'
import { cacheTags, getPlain, post } from './rows'
import type {
  AreaNode,
  AreaQuery,
  CardType,
  Id,
  MemberPackage,
  MemberPackageDetail,
  PackageForecast,
  PackageForecastResult,
  PackageImage,
  PackageQuery,
  PackageStatsGroup,
  PickupPoint,
  PickupPointQuery,
  UserAddress,
  WarehouseEntry,
  WarehousePackageCount,
} from './types'

/**
 * Builds a query without the leading "?". Undefined and null fields are dropped, while empty
 * strings, 0 and false stay: `{ id: 5, memberPackageNo: undefined, companyCode: '' }` gives
 * "id=5&companyCode=". No fields give an empty string.
 */
const queryText = (fields: object = {}) =>
  Object.entries(fields)
    .filter(([, value]) => value !== undefined && value !== null)
    .map(([name, value]) => `${encodeURIComponent(name)}=${encodeURIComponent(value)}`)
    .join('&')

/**
 * One operation under two names in the table below, so a change here affects the callers of both.
 * The path is a function because the shop id has to be read for each call. The two lists of fields
 * expand to paths such as `['data', 'city']` for the warehouse itself and `['data', 'concatInfos',
 * 'city']` for its nested entries; a field found at both levels must be in both lists.
 */
const warehouses = getPlain<object, WarehouseEntry[]>(
  () => `/dealer-shop-warehouse/query/warehouseList?untransfer=true&shopId=${getShopId()}`,
  {
    translate: [
      ...['warehouseName', 'province', 'address', 'city', 'country'].map((field) => ['data', field]),
      ...['address', 'city', 'district', 'province'].map((field) => ['data', 'concatInfos', field]),
    ],
    systemText: 1,
  },
)

/** Countries whose names are translated. Other names are shown as the back end sends them. */
const translatedCountries = [
  '中國臺灣',
  '中国香港',
  '中国',
  '日本',
  '马来西亚东马',
  '马来西亚西马',
  '印度尼西亚',
  '泰国',
  '中国澳门',
  '菲律宾',
]

/**
 * `querySelfPickAddressList` wraps its input and fills in paging, while
 * `getCourierPickupPointList` expects the caller to pass the complete paged request.
 */
const pickupPointPath = '/admin/addressManage/dealer-shop-zt-address/pageList?untransfer=true'
/**
 * `queryAddressList` returns the regions without translating them; `queryAddressCountryList` also
 * translates the names listed in `translatedCountries`.
 */
const areaPath = '/portal/addressLibrary/queryAddressList?untransfer=true'

/**
 * A new request that changes parcels must pass `stale: cacheTags.parcels`, as saving, cancelling
 * and updating do. `getStorageOfParcelImg` is a POST whose input travels in the URL, with an empty
 * body. Its defaults are empty strings because `queryText` would drop undefined fields: a waybill
 * "A1" alone gives "firstWaybillNo=A1&companyCode=&warehouseCode=". `getPackageImagePaths` builds
 * a full URL, because its path starts beside "/mall" and not below it: `cutPath` removes that part
 * from the base first.
 */
export const parcelOperations = {
  getPackageList: post<PackageQuery, PageList<MemberPackage>>('/member-package/query/page-list', {
    read: true,
    body: 'pageFrom1',
    cache: 'getPackageListCacheData',
    translate: [
      ['data.list', 'itemName'],
      ['data.list', 'itemTypeName'],
      ['data.list', 'expressCompanyName'],
    ],
  }),
  getPackageListStats: post<object, PackageStatsGroup[]>('/member-package/query/page-list/stats', {
    read: true,
    cache: 'getPackageListStatsCacheData',
  }),
  getParceDetailInfo: getPlain<{ id?: Id; memberPackageNo?: string }, MemberPackage>(
    (input) => `/member-package/query?${queryText(input)}`,
    {
      translate: [
        ['data', 'itemName'],
        ['data', 'memberPackageDetailList', 'itemName'],
        ['data', 'itemTypeName'],
        ['data', 'expressCompanyName'],
        ['data', 'warehouseName'],
      ],
    },
  ),
  queryMemberPackageByWarehouse: post<PackageQuery, WarehousePackageCount[]>(
    '/member-package/queryMemberPackageByWarehouse',
    { read: true, body: 'pageFrom1' },
  ),
  packageSave: post<{ param: PackageForecast[] }, PackageForecastResult[]>('/member-package/save', {
    stale: cacheTags.parcels,
  }),
  packageCancel: post<{ id: Id }>('/member-package/cancel', { stale: cacheTags.parcels }),
  packageUpdate: post<{
    id: Id
    detailList: MemberPackageDetail[]
    itemCustomsCode?: string
    remark?: string
  }>('/member-package/update/item', { stale: cacheTags.parcels }),
  getStorageOfParcelImg: post<
    { firstWaybillNo?: string; companyCode?: string; warehouseCode?: string },
    PackageImage[]
  >(
    ({ firstWaybillNo = '', companyCode = '', warehouseCode = '' } = {}) =>
      `/member-package/queryImages?${queryText({ firstWaybillNo, companyCode, warehouseCode })}`,
    { read: true, body: () => ({}) },
  ),
  getPackageImagePaths: post<
    { firstWaybillNos: string[]; companyCode?: string; warehouseCode?: string },
    PackageImage[]
  >(() => joinUrl(cutPath(apiBase(), '/mall'), '/platform/member-package/getImagePaths'), { read: true }),

  getShopWarehouseInfoNew: warehouses,
  queryCollectionWarehoustList: warehouses,

  // Addresses and pickup points
  getDefaultAddr: post<object, UserAddress>('/admin/addressManage/getDefault?untransfer=true', {
    read: true,
  }),
  getAddressPageList: post<
    PageListRequest<{ addressType?: string; userRealname?: string }>,
    PageListResult<UserAddress>
  >('/admin/addressManage/pageList?untransfer=true', { read: true }),
  getAddressList: post<object, UserAddress[]>('/admin/addressManage/list?untransfer=true', { read: true }),
  newAddress: post<{ param: UserAddress }, UserAddress>('/admin/addressManage/add'),
  editAddress: post<{ param: UserAddress }, UserAddress>('/admin/addressManage/modify?untransfer=true'),
  deleteAddress: post<{ param: { addressId: Id } }>('/admin/addressManage/delete'),
  getCardTypes: post<object, CardType[]>('/admin/addressManage/cardTypes/pageList', { read: true }),
  querySelfPickAddressList: post<
    PickupPointQuery & { pageNo?: number; pageSize?: number },
    PageListResult<PickupPoint>
  >(pickupPointPath, {
    read: true,
    // The input is spread last and wins over the defaults: `{ pageSize: 20 }` asks for 20 points
    // of page 0. A field that is present but undefined also replaces its default. Without paging
    // fields, one request asks for up to 10,000 points, so a longer list would not arrive whole.
    body: (input) => ({ param: { dealerShopId: getShopId(), pageNo: 0, pageSize: 10_000, ...input } }),
  }),
  getCourierPickupPointList: post<
    PageListRequest<PickupPointQuery>,
    PageListResult<PickupPoint> & PageList<PickupPoint>
  >(pickupPointPath, { read: true }),
  getCourierPickupPointArea: post('/admin/addressManage/dealerShopZtAddress/countZtAddress?untransfer=true', {
    read: true,
  }),

  // The library of countries and regions
  getAddressTree: post<object, AreaNode[]>('/portal/addressLibrary/getAddressTree', { read: true }),
  queryAddressList: post<AreaQuery, AreaNode[]>(areaPath, { read: true }),
  queryAddressCountryList: post<AreaQuery, AreaNode[]>(areaPath, {
    read: true,
    translate: [['data', 'divisionName']],
    translateOnly: translatedCountries,
    systemText: 1,
  }),
}
