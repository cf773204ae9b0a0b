/*
 * Builds two page designs from shared element helpers: the start screen of the affiliate mall and
 * the member's income page. `rebateMall` is an array of three pages, and the tabs on the first
 * page refer to the two goods lists by their position in that array, so the order of the pages
 * matters. Cards, service icons and login-bound links come from the member page, which keeps both
 * screens alike. Texts are written in Chinese and serve as the keys of `langJson`, to which the
 * titles of the picked goods are added here.
 */
import { traditionalized } from '../../src/base/chineseScript'
import { marketItem, type MarketItem } from '../seeds/goods'
import { bound, col, corners, icon, image, layout, line, row, sides, text, type Element } from './elements'
import { accent, card, isMember, page, service, soft, title } from './user'
import { langJson } from './words'

/**
 * Prefix of the affiliate mall routes. The member page writes the same path out in full, so a
 * change here does not reach the links there.
 */
const mall = '/pages/mall/distributionMall'
/**
 * Link of type `appPage`, used for screens such as the category list. Orders, invitations and
 * income use `page` instead, whose type asks for a signed-in member.
 */
const open = (value: string) => ({ type: 'appPage', value })
/**
 * Marks amounts of money: the prices of the picks and the balance that can be withdrawn.
 */
const red = '#F24C5B'

/** JD goods that the shop has selected, since page designs have no element that lists JD goods. */
const picks = [620_000_000_005, 620_000_000_011, 620_000_000_026].map(marketItem)
/**
 * Translations keyed by the goods' Chinese title, in the shape of `langJson`. The `zh-TW` entry
 * comes after the spread, so the converted title replaces one that `titles` may hold.
 */
const pickedWords = Object.fromEntries(
  picks.map(({ title: name, titles }) => [name, { ...titles, 'zh-TW': traditionalized(name) }]),
)

/**
 * Three cards of 100 units with 4 units on either side take 324, which just fits the 325 that the
 * surrounding card leaves (351 less 13 on both sides). A wider card or a fourth pick would not fit
 * in the row. The price has two decimals, so 12.5 is shown as ￥12.50.
 */
const picked = ({ id, picture, title: name, price }: MarketItem) => {
  return col(
    [
      image(`/storage${picture}`, 100, 100, { radius: corners(8) }),
      text(name, { fontSize: 12, margin: sides(6, 0, 0), textOverflow: true, textAlign: 'center' }),
      text(`￥${price.toFixed(2)}`, { fontSize: 14, fontWeight: '700', fontColor: red, textAlign: 'center' }),
    ],
    { link: open(`/pages/mall/good/common/detail?itemId=${id}&type=jd`), width: 100, margin: sides(0, 4) },
  )
}

/**
 * Each tab links to `index + 1`, its page's position in `rebateMall`: 淘宝返利 gets 1, the `tb` list,
 * and 拼多多返利 gets 2, the `pdd` list. Position 0 is the start screen. Names and goods pages must
 * stay in the same order.
 */
const goodsTabs: Element = {
  type: 'listCategory',
  config: {
    categoryConfigs: ['淘宝返利', '拼多多返利'].map((name, index) => ({ title: name, link: index + 1 })),
    showStyle: 'line',
    activeTextSize: 15,
  },
}

/**
 * The goods pages differ only in `platformType`.
 */
const goodsPage = (platformType: string) => ({
  info: { backgroundColor: '#F4F6FB' },
  elements: [{ type: 'goodsList', config: { categoryType: 'goods', showStyle: 'row', platformType } }],
})

/** Start screen of the affiliate mall. */
export const rebateMall = [
  {
    info: { title: '返利商城', backgroundColor: '#F4F6FB' },
    langJson: { ...langJson, ...pickedWords },
    elements: [
      layout(9101, [
        line(
          [
            icon('search', '#667085', 18),
            text('搜索返利商品', { fontColor: '#667085', margin: sides(0, 0, 0, 8) }),
          ],
          {
            link: `${mall}/search/index`,
            width: 351,
            height: 40,
            backgroundColor: '#ffffff',
            radius: corners(20),
            padding: sides(0, 14),
            margin: sides(8, 12, 12),
          },
        ),
      ]),
      layout(
        9102,
        [
          row(
            [
              service('商品分类', 'listShow', open(`${mall}/category`)),
              service('贴链接查返利', 'source', open(`${mall}/FindMallGoodsLink`)),
              service('返利订单', 'orderIcon', page(`${mall}/order/OrderList`)),
              service('邀请好友', 'person', page(`${mall}/invite/invite`)),
            ],
            { isNoWrap: false },
          ),
        ],
        { ...card, padding: sides(4, 13) },
      ),
      layout(9103, [title('京东精选'), row(picks.map(picked), { margin: sides(10, 0, 0) })], {
        ...card,
        padding: sides(14, 13),
      }),
      goodsTabs,
    ],
  },
  goodsPage('tb'),
  goodsPage('pdd'),
]

/**
 * Path of the affiliate data for bindings, so `${info}.allProfit` reads
 * `distributionMallIndex.distributionMallInfo.allProfit`. The withdrawable balance lies in another
 * branch and is written out in full.
 */
const info = 'distributionMallIndex.distributionMallInfo'

/**
 * Three figures of 108 units take 324 of the card's 325. Unlike the figures on the member page,
 * these have neither an icon nor a link of their own.
 */
const figure = (name: string, path: string) =>
  col(
    [
      bound(path, { text: '--', fontSize: 18, fontWeight: '700', lineHeight: 1.3 }),
      text(name, { fontSize: 12, fontColor: soft }),
    ],
    { width: 108, alignItems: 'center' },
  )

/** Page design with the member's affiliate income and links to its details. */
export const rebateMember = [
  {
    info: { title: '我的收益', backgroundColor: '#F4F6FB' },
    langJson,
    elements: [
      layout(
        9111,
        [
          row([
            col([
              image('/apph5/assets/designs/avatar.png', 48, 48, {
                bindDataKey: 'user.avatarUrl',
                radius: corners(24),
              }),
            ]),
            col(
              [
                bound('user.realName', { fontSize: 16, fontWeight: '700' }),
                bound(`${info}.userLevelInfo.fromLevelName`, { fontSize: 12, fontColor: accent }),
              ],
              { margin: sides(0, 0, 0, 12), ...isMember },
            ),
            col([text('登录后查看收益', { fontSize: 16, fontWeight: '700' })], {
              margin: sides(0, 0, 0, 12),
              link: '/pages/loginSon/qzlogin',
              bindDataHideKey: 'user.id',
            }),
          ]),
        ],
        { ...card, margin: sides(8, 12, 12), padding: sides(14, 13) },
      ),
      layout(
        9112,
        [
          row(
            [
              col([
                text('可提现', { fontSize: 12, fontColor: soft }),
                bound('distributionMallIndex.mallFundInfoData.fundBalance', {
                  text: '--',
                  fontSize: 26,
                  fontWeight: '700',
                  fontColor: red,
                  lineHeight: 1.3,
                }),
              ]),
              col([icon('right', '#C2C2C2', 16)]),
            ],
            { link: page(`${mall}/income/IncomeIndex`), width: 325, justifyContent: 'space-between' },
          ),
          row(
            [
              figure('累计收益', `${info}.allProfit`),
              figure('本月预估', `${info}.currMonthEstProfit`),
              figure('上月预估', `${info}.lastMonthEstProfit`),
            ],
            { margin: sides(14, 0, 0) },
          ),
        ],
        { ...card, padding: sides(14, 13) },
      ),
      layout(
        9113,
        [
          row(
            [
              service('我的收益', 'goldCard', page(`${mall}/income/IncomeIndex`)),
              service('收益记录', 'dateIcon', page(`${mall}/income/history`)),
              service('返利订单', 'orderIcon', page(`${mall}/order/OrderList`)),
              service('我的粉丝', 'person', page(`${mall}/fans/FansIndex`)),
              service('邀请好友', 'tbShare', page(`${mall}/invite/invite`)),
              service('代理中心', 'store', page('/pages/userPages/proxy/index/ProxyCenter')),
              service('淘宝授权', 'safe', page(`${mall}/OAuth`)),
              service('贴链接查返利', 'source', open(`${mall}/FindMallGoodsLink`)),
            ],
            { isNoWrap: false },
          ),
        ],
        { ...card, padding: sides(4, 13) },
      ),
    ],
  },
]
