/*
 * Runs URLs through the real route table in both directions. Each URL is parsed to a state, whose
 * last route is the visible screen, and the first and third tables also turn that state back into
 * a URL. The cases cover moved paths, the limits for links from outside and the exception for URLs
 * that the app wrote itself.
 */
import { serviceAgreement, storageRoot } from '@/config/site'

import { linking } from './linking.web'

const { getStateFromPath, getPathFromState, config } = linking

// Each row has a URL, its route and the URL expected afterwards. Without a third value, the URL
// must come back unchanged.
test.each([
  ['/apph5/pages/collectiveTransport/ParcelList?status=120', 'PackageList'],
  // Hidden tabs and moved screens.
  ['/apph5/pages/tabBar/parcel/index', 'PackageList', '/apph5/pages/collectiveTransport/ParcelList'],
  [
    '/apph5/pages/tabBar/parcel/OrderList?a=1',
    'OrderPage',
    '/apph5/pages/collectiveTransport/ParcelOrderList?a=1',
  ],
  [
    '/apph5/pages/userPages/collectiveTransport/ShippingQuotes',
    'Calculation',
    '/apph5/pages/collectiveTransport/ShippingQuotes',
  ],
  ['/apph5/pages/tabBar/user/index', 'MainTabs'],
  ['/apph5/OfflineApplyRecord', 'OfflineApplyRecord'],
  ['/apph5/', 'MainTabs', '/apph5'],
  ['/apph5/NoticesList', 'NoticesList'],
  // A shared link with a duplicate prefix, and with a bracket that belongs to the text of the chat.
  [
    '/apph5/apph5/pages/mall/tb/goods/TbGoodsDetail?id=7&itemId=7)',
    'TbGlobalGoodsDetail',
    '/apph5/pages/mall/tb/goods/TbGoodsDetail?id=7&itemId=7',
  ],
])('%s opens %s and leaves a complete URL', (url, route, expectedUrl = url) => {
  const state = getStateFromPath!(url, config as never)!
  expect(state.routes.at(-1)!.name).toBe(route)
  expect(getPathFromState!(state, config as never)).toBe(expectedUrl)
})

// The last row carries the agreement's address only in its query, so a check for mere containment
// would let it pass.
test.each([
  [serviceAgreement, 'WebView'],
  ['https://elsewhere.example/static/agreement.html', 'MainTabs'],
  [`https://elsewhere.example/?${serviceAgreement}`, 'MainTabs'],
])('the web view only opens the tenant’s own documents from a URL: %s', (url, route) => {
  // Encoding keeps a "?" or "&" of the inner URL from being read as part of the outer one.
  const state = getStateFromPath!(`/apph5/WebView?url=${encodeURIComponent(url)}`, config as never)!
  expect(state.routes.at(-1)!.name).toBe(route)
})

const phishingText = encodeURIComponent('Customs fee due: transfer to 012-345')
/**
 * The comma in the file name checks that a list of images is split between URLs and not at every
 * comma.
 */
const imageUrl = `${storageRoot}/imgs/a,b.png`
const preview = '/apph5/pages/previewImages?initialIndex=1&images='
const ordered = '/apph5/pages/collectiveTransport/InitiationOfConsolidationStepUnPay3?'
const tracking = '/apph5/pages/collectiveTransport/TailWaybillNoListLog?expressNoList='

// One foreign image removes the whole list, also when `images` is repeated and arrives as an
// array. Codes pass by their shape: LP00123456789CN is letters, digits, letters, while the spaces
// in the sentence make it fail.
test.each([
  [`${preview}data:image/png;base64,AAAA`, { initialIndex: '1' }],
  [`${preview}${imageUrl},https://elsewhere.example/a.png`, { initialIndex: '1' }],
  [`${preview}${imageUrl}&images=data:image/png;base64,AAAA`, { initialIndex: '1' }],
  [`${preview}${imageUrl},${imageUrl}`, { initialIndex: '1', images: `${imageUrl},${imageUrl}` }],
  [`${ordered}deliveryOrderCode=${phishingText}&productName=${phishingText}`, {}],
  [
    `${ordered}deliveryOrderCode=JY24-0112&totalGrossWeight=1.234`,
    { deliveryOrderCode: 'JY24-0112', totalGrossWeight: '1.234' },
  ],
  [`${tracking}${phishingText}`, {}],
  [`${tracking}SF1528,LP00123456789CN,1Z999AA1012`, { expressNoList: 'SF1528,LP00123456789CN,1Z999AA1012' }],
  [`/apph5/pages/mall/tbGlobal/TbGlobalStoreDetail?shopId=7&shopName=${phishingText}`, { shopId: '7' }],
  [`/apph5/pages/userPages/address/CourierPickupPointList?country=${phishingText}`, {}],
])('a link cannot inject texts or images: %s', (url, expectedParams) => {
  const state = getStateFromPath!(url, config as never)!
  expect(state.routes.at(-1)!.params ?? {}).toEqual(expectedParams)
  // The new URL must be clean, too: after a reload it is trusted as written by the app.
  expect(decodeURIComponent(getPathFromState!(state, config as never))).not.toMatch(/Customs|elsewhere|data:/)
})

test('texts that the app itself has written to the URL survive a reload', () => {
  const params = { shopId: '7', shopName: 'Hills & Fields' }
  const url = `/apph5/pages/mall/tbGlobal/TbGlobalStoreDetail?${new URLSearchParams(params)}`
  // An id in the history state marks the entry as written by the app, so the free text in
  // `shopName` is kept.
  window.history.replaceState({ id: 'entry' }, '')
  expect(getStateFromPath!(url, config as never)!.routes.at(-1)!.params).toEqual(params)
  // The history is shared by the whole file, so the mark must not stay behind.
  window.history.replaceState(null, '')
})
