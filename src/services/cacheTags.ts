/** The names under which answers are cached. A call fills one, and a write empties it: both must mean the same. */
export type CachedAnswer =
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

// Names of the cached answers, of both back ends, that change together.

const funds: CachedAnswer[] = [
  'queryByCollectionUserIdCacheData',
  'queryPageCouponList',
  'queryPagePointsList',
  'queryIndexInfoByH5',
]
const parcels: CachedAnswer[] = [
  'getPackageListCacheData',
  'getPackageListStatsCacheData',
  'queryIndexInfoByH5',
]

/** The answers that a member's own write makes stale, by what it changes. */
export const cacheTags = {
  member: ['getUserInfoCacheData', 'queryCollectionCurrentUser', 'queryMallCurrentUser'],
  devices: ['userDeviceList'],
  parcels,
  funds,
  /** The gold wallet, and the balance that it is filled from. */
  gold: ['queryByUserIdUncollection', ...funds],
  /** Orders on the marketplaces. */
  purchases: ['overseasOrderQuery', 'overseasOrderQueryPlain', 'queryQzOrderAlibaba', 'queryQzOrderAlibaba2'],
  /** A shipping order takes parcels, coupons and points, and gives them back when it is cancelled. */
  orders: [
    ...parcels,
    ...funds,
    'queryOrdersOnPageByH5List',
    'queryUnpaidOrderStats',
    'queryOrderPayAmountV2',
  ],
} satisfies Record<string, CachedAnswer[]>
