import { Platform } from 'react-native'

import * as mainRequest from '../mainRequest'
import { createOperations } from '../operation'

/** Helpers for operations of the main back end. */
export const { get, post, initMultipleCacheWillFetch, initSingleCacheWillFetch } =
  createOperations(mainRequest)

/** Reads that phones make without the envelope rules: no message, no second try. */
export const { get: getPlain } = createOperations({
  post: mainRequest.post,
  get: Platform.OS === 'web' ? mainRequest.get : (path) => mainRequest.appGet(path),
})

const funds = [
  'queryByCollectionUserIdCacheData',
  'queryPageCouponList',
  'queryPagePointsList',
  'queryIndexInfoByH5',
]
const parcels = ['getPackageListCacheData', 'getPackageListStatsCacheData', 'queryIndexInfoByH5']

/** The cached answers that a member's own write makes stale, by what it changes. */
export const changes = {
  member: ['getUserInfoCacheData', 'queryCollectionCurrentUser', 'queryMallCurrentUser'],
  devices: ['userDeviceList'],
  parcels,
  funds,
  /** A shipping order takes parcels, coupons and points, and gives them back when it is cancelled. */
  orders: [
    ...parcels,
    ...funds,
    'queryOrdersOnPageByH5List',
    'queryUnpaidOrderStats',
    'queryOrderPayAmountV2',
  ],
}
