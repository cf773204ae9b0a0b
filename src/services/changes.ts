// Names of the cached answers, of both back ends, that change together.

const funds = [
  'queryByCollectionUserIdCacheData',
  'queryPageCouponList',
  'queryPagePointsList',
  'queryIndexInfoByH5',
]
const parcels = ['getPackageListCacheData', 'getPackageListStatsCacheData', 'queryIndexInfoByH5']

/** The answers that a member's own write makes stale, by what it changes. */
export const changes = {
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
}
