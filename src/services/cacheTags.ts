/** Cache tags: a read stores its response under a tag, and a write removes the responses of some tags. */
export type CacheTag =
  | 'destCountryConfigQueryByName'
  | 'getPackageListCacheData'
  | 'getPackageListStatsCacheData'
  | 'getUserInfoCacheData'
  | 'loginNoCheck'
  | 'loginTourists'
  | 'modifyUserDevice'
  | 'overseasOrderQuery'
  | 'overseasOrderQueryPlain'
  | 'queryByCollectionUserIdCacheData'
  | 'queryByUserIdUncollection'
  | 'queryCollectionCurrentUser'
  | 'queryDealerShop'
  | 'queryIndexInfoByH5'
  | 'queryInitUserLevelTask'
  | 'queryLevelTaskDetailList'
  | 'queryMallCurrentUser'
  | 'queryMemberLevel'
  | 'queryOrderPayAmountV2'
  | 'queryOrderProcessedList'
  | 'queryOrdersOnPageByH5List'
  | 'queryPageCouponList'
  | 'queryPagePointsList'
  | 'queryQzOrderAlibaba'
  | 'queryQzOrderAlibaba2'
  | 'queryShopServiceProductList'
  | 'queryUnpaidOrderStats'
  | 'queryUserProfitSummary'
  | 'traffic-item-search'
  | 'userDeviceList'

// Tags of both back ends, grouped by the writes that make their responses stale.

const funds: CacheTag[] = [
  'queryByCollectionUserIdCacheData',
  'queryPageCouponList',
  'queryPagePointsList',
  'queryIndexInfoByH5',
]
const parcels: CacheTag[] = ['getPackageListCacheData', 'getPackageListStatsCacheData', 'queryIndexInfoByH5']

/** The cache tags that a write makes stale, grouped by the data that the write changes. */
export const cacheTags = {
  member: ['getUserInfoCacheData', 'queryCollectionCurrentUser', 'queryMallCurrentUser'],
  devices: ['userDeviceList'],
  parcels,
  funds,
  /** The gold wallet, and the balance from which it is topped up. */
  gold: ['queryByUserIdUncollection', ...funds],
  /** Purchase orders of the mall. */
  purchases: ['overseasOrderQuery', 'overseasOrderQueryPlain', 'queryQzOrderAlibaba', 'queryQzOrderAlibaba2'],
  /** A shipping order uses parcels, coupons and points, and returns them when it is cancelled. */
  orders: [
    ...parcels,
    ...funds,
    'queryOrdersOnPageByH5List',
    'queryUnpaidOrderStats',
    'queryOrderPayAmountV2',
  ],
} satisfies Record<string, CacheTag[]>
