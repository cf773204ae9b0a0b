/*
 * Assembles the page design of the home screen from cards built here and parts shared with other
 * designs. The design is the same for everyone: parts for members and for visitors are both in it,
 * and data keys decide which of them appear. Parcel counts are likewise not stored here but bound
 * by a path into the data of the page.
 */
import { goodsPages, goodsTabs, newest, services } from './goodsPages'
import { bound, col, corners, icon, layout, line, row, scaled, sides, text, type Element } from './elements'
import { parcelLists, parcelPageLinks } from './parcelLists'
import { banner, notices, shortcuts } from './shopWindow'
import { langJson } from './words'

const accent = '#4770db'
const soft = '#666666'
const card = { backgroundColor: '#ffffff', radius: corners(12), margin: sides(0, 12, 12), width: 351 }
/**
 * Spread into the config of an element. Both constants must name the same key, so that of two
 * alternative parts exactly one is visible.
 */
const isMember = { bindDataShowKey: 'user.id' }
const isVisitor = { bindDataHideKey: 'user.id' }

/**
 * Four figures share a row of the parcel card: 4 × 81 = 324 fits into its inner width of 351 − 2 ×
 * 13 = 325. The `text` given here replaces the empty one from `bound`, because the config is
 * spread last.
 */
const figure = (name: string, path: string, link: string) =>
  col(
    [
      bound(path, { text: '--', fontSize: 22, fontWeight: '700', lineHeight: 1.3 }),
      text(name, { fontSize: scaled, fontColor: soft }),
    ],
    { link, width: 81, alignItems: 'center' },
  )

/**
 * The radius of 13 is half of the size of 26, which makes the badge a circle. `flex: 1` gives the
 * words the rest of the row.
 */
const step = (number: string, words: string) =>
  row(
    [
      col([text(number, { fontSize: 13, fontWeight: '700', fontColor: accent })], {
        width: 26,
        height: 26,
        radius: corners(13),
        backgroundColor: '#EDF1FC',
        alignItems: 'center',
        justifyContent: 'center',
      }),
      col([text(words, { fontSize: 13 })], { margin: sides(0, 0, 0, 10), styles: 'flex: 1' }),
    ],
    { padding: sides(6, 0) },
  )

/**
 * `more` is pushed to the far end and can set the height of the row. The link in `parcels` is 12 +
 * 12 × 1.4 + 12 = 40.8 high, hence the 41 of its substitute for visitors.
 */
const title = (words: string, more: Element[] = []) =>
  row([col([text(words, { fontSize: 16, fontWeight: '600' })]), ...more], { justifyContent: 'space-between' })

/**
 * `deepPage` uses these colours as well, so a change affects both screens.
 */
export const info = { backgroundColor: '#F4F6FB', statusBarColor: '#DDE6FB' }

/**
 * The search field is only a link that looks like an input. Its width is the screen without the
 * padding: 375 − 2 × 12 = 351. Layout ids must differ within a design, since `layoutsOf` keeps
 * only the last layout of an id.
 */
const top = layout(9001, [
  col(
    [
      text('淘好货，集运回家', { fontSize: 20, fontWeight: '700' }),
      line(
        [
          icon('search', '#667085', 18),
          text('搜索商品', { fontColor: '#667085', margin: sides(0, 0, 0, 8) }),
        ],
        {
          link: '/pages/mall/tb/goods/Search/SearchPage',
          width: 351,
          height: 40,
          backgroundColor: '#ffffff',
          radius: corners(20),
          padding: sides(0, 14),
          margin: sides(12, 0, 0),
        },
      ),
    ],
    { padding: sides(14, 12, 16), backgroundImage: '/apph5/assets/designs/home-top.png', width: 375 },
  ),
])

/** Parcel counts, which are data of the page design `pageKey`. */
const parcels = (id: number, pageKey: string) =>
  layout(
    id,
    [
      title('我的包裹', [
        col([text('查看全部', { fontSize: 12, fontColor: soft })], {
          link: '/pages/collectiveTransport/ParcelList',
          padding: sides(12, 0, 12, 24),
          ...isMember,
        }),
        // Keeps the height of the title for visitors, who don't see its link.
        col([text('')], { height: 41, ...isVisitor }),
      ]),
      row(
        [
          figure('在途包裹', `${pageKey}.totalData.waitInboundNum`, parcelLists.onTheWay),
          figure('待打包', `${pageKey}.totalData.arrived`, parcelLists.arrived),
          figure(
            '待付款',
            `${pageKey}.totalData.waitPayOrderNum`,
            '/pages/collectiveTransport/ParcelOrderList',
          ),
          figure(
            '集运订单',
            `${pageKey}.totalData.allOrderNum`,
            '/pages/collectiveTransport/ParcelOrderList',
          ),
        ],
        { ...isMember },
      ),
      line([text('挑选包裹，合并寄送', { fontColor: accent, fontWeight: '600' })], {
        link: parcelPageLinks.toShip,
        width: 325,
        height: 40,
        margin: sides(12, 0, 0),
        backgroundColor: '#EDF1FC',
        radius: corners(20),
        justifyContent: 'center',
        ...isMember,
      }),
      row(
        [
          col([text('登录后查看包裹', { fontColor: soft })], {
            margin: sides(0, 12, 0, 0),
            styles: 'flex: 1',
          }),
          col([text('登录 / 注册', { fontColor: '#ffffff', fontWeight: '600' })], {
            link: '/pages/loginSon/qzlogin',
            backgroundColor: accent,
            radius: corners(18),
            padding: sides(8, 16),
          }),
        ],
        { margin: sides(12, 0, 0), justifyContent: 'space-between', ...isVisitor },
      ),
    ],
    { ...card, padding: sides(4, 13, 14) },
  )

const steps = layout(
  9004,
  [
    title('三步集运到家'),
    col(
      [step('1', '把仓库地址填为收货地址'), step('2', '包裹到齐，合并打包'), step('3', '付运费，送到你家')],
      { margin: sides(8, 0, 0), styles: 'flex: 1' },
    ),
  ],
  { ...card, padding: sides(14, 13) },
)

/**
 * The tabs in `goodsTabs` link to 1 up to 4, the positions of `goodsPages` in this list, with the
 * home screen at 0. A page inserted before them would shift every tab to the wrong content. The
 * key `index` becomes the start of the data paths, as in `index.totalData.arrived`.
 */
export const home = [
  {
    info,
    langJson,
    elements: [
      top,
      parcels(9003, 'index'),
      shortcuts('index'),
      banner,
      notices,
      newest,
      services,
      steps,
      goodsTabs,
    ],
  },
  ...goodsPages,
]
