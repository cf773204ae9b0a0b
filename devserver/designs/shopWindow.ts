/*
 * Builds the promotional parts of a shop page: a banner, the designs shown inside it, a notice bar
 * and a grid of shortcuts. The banner refers to the entries of `slides` by `renderId`, so the ids
 * in both places must agree. The grid is a function because its badge reads data stored under the
 * key of the page design that contains it.
 */
import { col, corners, icon, layout, row, sides, text, type Element } from './elements'
import { parcelLists } from './parcelLists'

/**
 * `asset('shortcut-help')` gives `/apph5/assets/designs/shortcut-help.png`; the banner pictures
 * pass `webp` as the kind.
 */
const asset = (name: string, kind = 'png') => `/apph5/assets/designs/${name}.${kind}`
/**
 * Not the same as `page` in the member page's design, which creates `isLoginToAppPage` links. A
 * line copied between the two changes its link type.
 */
const page = (value: string) => ({ type: 'appPage', value })
const memberPage = (value: string) => ({ type: 'isLoginToAppPage', value })

/**
 * Returns a whole page design rather than an element, since the banner renders it by id. Its 351
 * by 120 units repeat the banner's size, so change both together. The right padding of 165 keeps
 * the text within 168 units, clear of the rest of the picture.
 */
const slide = (picture: string, title: string, words: string) => [
  {
    info: {},
    elements: [
      row([
        col(
          [
            text(title, { fontSize: 18, fontWeight: '700', fontColor: '#ffffff' }),
            text(words, { fontSize: 12, fontColor: '#ffffff', margin: sides(4, 0, 0) }),
          ],
          {
            width: 351,
            height: 120,
            justifyContent: 'center',
            padding: sides(0, 165, 0, 18),
            backgroundImage: asset(picture, 'webp'),
          },
        ),
      ]),
    ],
  },
]

/** Page designs that the banner shows between its images, by id. */
export const slides = {
  9006: slide('poster-together', '合并寄送，运费更省', '包裹到齐，合并打包'),
  9007: slide('poster-weighed', '到仓拍照称重', '付款前看清每一项运费'),
}

/**
 * The first entry is a plain image, while the other two have a `renderId` in place of `url`.
 */
export const banner: Element = {
  type: 'banner',
  config: {
    imageConfigs: [
      { url: asset('poster-first', 'webp'), link: memberPage('/pages/userPages/coupons/index') },
      { renderId: 9006, link: memberPage(parcelLists.arrived) },
      { renderId: 9007, link: page('/pages/collectiveTransport/ShippingQuotes') },
    ],
    height: 120,
    isAuto: true,
    timer: 5,
    radius: corners(12),
    margin: sides(0, 12, 12),
    width: 351,
  },
}

/**
 * The columns fill the bar exactly: 18 for the icon, 8 for its margin, 285 for the scroller and 14
 * for the arrow make 325, which is 351 less the padding of 13 on both sides.
 */
export const notices = layout(
  9008,
  [
    row([
      col([icon('notice', '#E8830C', 18)], { margin: sides(0, 8, 0, 0) }),
      col(
        [
          {
            type: 'articleScroller',
            config: {
              asyncQebSystem: true,
              autoOpenPopup: true,
              fontSize: 13,
              fontWeight: 'normal',
              textColor: '#8A4B08',
              selectNotices: [{ id: 802, title: '台湾空运时效恢复正常' }],
            },
          },
        ],
        { width: 285 },
      ),
      col([icon('right', '#E8830C', 14)]),
    ]),
  ],
  {
    backgroundColor: '#FFF6E9',
    radius: corners(12),
    margin: sides(0, 12, 12),
    padding: sides(10, 13),
    width: 351,
  },
)

/**
 * `more` is spread last, so it can add keys such as the badge's `bindDataKey` or replace the ones
 * above.
 */
const shortcut = (title: string, picture: string, link: object, more: object = {}) => ({
  title,
  url: asset(`shortcut-${picture}`),
  link,
  ...more,
})

/**
 * Shortcuts. One has a badge with the number of parcels that can be shipped, which is part of the data of the page
 * design `pageKey`.
 */
export const shortcuts = (pageKey: string): Element => ({
  type: 'gridCategory',
  config: {
    categoryConfigs: [
      shortcut('仓库地址', 'warehouse', page('/pages/warehouse/list')),
      shortcut('预报包裹', 'forecast', memberPage('/pages/parcel/forecast')),
      shortcut('申请打包', 'ship', memberPage(parcelLists.arrived), {
        bindDataKey: `${pageKey}.totalData.arrived`,
      }),
      shortcut('物流查询', 'track', page('/pages/userPages/findTrajectory/index')),
      shortcut('运费估算', 'quote', page('/pages/collectiveTransport/ShippingQuotes')),
      shortcut('可寄查询', 'allowed', page('/pages/mall/checkSendPackage/new')),
      shortcut('优惠券', 'coupons', memberPage('/pages/userPages/coupons/index')),
      shortcut('联系客服', 'help', page('/pages/userPages/client/ClientPage')),
    ],
    columnNum: 4,
    imageWidth: 44,
    imageHeight: 44,
    imageMargin: 6,
    topBottomPadding: 8,
    fontSize: 12,
    fontColor: '#282828',
    backgroundColor: '#ffffff',
    radius: corners(12),
    margin: sides(0, 12, 12),
    padding: sides(6, 8),
    width: 351,
  },
})
