/*
 * Builds the member page out of cards and exports the colours, card style and link helpers that
 * the affiliate mall's designs reuse. `memberParts` puts the cards together from the small
 * builders above it, so another page design can contain the same cards under its own data key and
 * layout ids. It uses the ids from `first` to `first + 5`, but the mall card with `first + 5`
 * stands before the settings with `first + 4`, so ids do not follow the order on screen.
 */
import { bound, col, corners, icon, image, layout, line, row, scaled, sides, text } from './elements'
import { info } from './home'
import { parcelLists, parcelPageLinks } from './parcelLists'
import { langJson } from './words'

/**
 * Also imported by the affiliate income page, so a new value changes both pages.
 */
export const accent = '#4770db'
export const soft = '#666666'
/**
 * Width 351 plus 12 on either side makes 375, the width of the page header. With a padding of 13
 * on both sides, 325 units remain inside, and the widths of the rows and columns below are based
 * on that. Callers spread this first and then add `padding`, or replace `margin` as the income
 * page does.
 */
export const card = { backgroundColor: '#ffffff', radius: corners(12), margin: sides(0, 12, 12), width: 351 }
/**
 * Binds visibility to `user.id`. Used together with `isVisitor` on neighbouring columns, so that
 * either the member's name or the sign-in prompt appears.
 */
export const isMember = { bindDataShowKey: 'user.id' }
/**
 * Counterpart of `isMember`; both must test the same key, or the header could show both columns or
 * neither.
 */
const isVisitor = { bindDataHideKey: 'user.id' }
/**
 * Link for screens that need a signed-in member. `type` is inferred as a plain string, and
 * `service` takes its link type from this function, which is why it also accepts `appPage` links.
 * Narrowing it with `as const` would break those calls.
 */
export const page = (value: string) => ({ type: 'isLoginToAppPage', value })

/**
 * `value` says where the figure comes from and is spread last so that its keys win. The balance
 * passes a `filterScript`, because it joins the currency symbol and the amount and shows `--`
 * without account data; the other two pass a `bindDataKey`. The widths 124, 100 and 100 add up to
 * 324 of the 325 available.
 */
const amount = (name: string, value: object, link: string, width = 100) =>
  col(
    [
      bound('', { text: '--', fontSize: 20, fontWeight: '700', lineHeight: 1.3, ...value }),
      text(name, { fontSize: 12, fontColor: soft }),
    ],
    { link: page(link), width, alignItems: 'center' },
  )

/**
 * Four figures of 81 units make 324, one full row of the card. `path` must include the page
 * design's key, as in `user_page.totalData.arrived`.
 */
const figure = (name: string, iconType: string, path: string, link: string) =>
  col(
    [
      icon(iconType, accent, 26),
      text(name, { fontSize: scaled, margin: sides(6, 0, 0), textOverflow: true }),
      bound(path, { text: '--', fontSize: scaled, fontWeight: '600' }),
    ],
    { link: page(link), width: 81, alignItems: 'center' },
  )

/**
 * Four of these fit in a row of 325 units. Rows with more need `isNoWrap: false`: the seven
 * entries of 我的服务 then wrap into four and three. The caller passes the whole link, and so decides
 * whether the screen requires a sign-in.
 */
export const service = (name: string, iconType: string, link: ReturnType<typeof page>) =>
  col(
    [
      icon(iconType, '#5B6B8C', 24),
      text(name, { fontSize: scaled, margin: sides(6, 0, 0), textOverflow: true }),
    ],
    {
      link,
      width: 81,
      padding: sides(10, 0),
      alignItems: 'center',
    },
  )

/**
 * `config` comes last and can add to or override the row's settings. The sign-out row uses it to
 * pass `isMember`, which ties the row to a signed-in member.
 */
const setting = (name: string, link: object, config: object = {}) =>
  row([col([text(name)]), col([icon('right', '#C2C2C2', 16)])], {
    link,
    width: 325,
    height: 48,
    justifyContent: 'space-between',
    ...config,
  })

/**
 * Shared with the affiliate mall so that card headings look the same there.
 */
export const title = (words: string) => text(words, { fontSize: 16, fontWeight: '600' })

/**
 * Layouts with the member's data, balances and settings. The figures are data of the page design `pageKey`, and `first`
 * is the id of the first layout.
 */
export const memberParts = (pageKey: string, first: number) => [
  layout(first, [
    col(
      [
        row([
          col([
            image('/apph5/assets/designs/avatar.png', 56, 56, {
              bindDataKey: 'user.avatarUrl',
              radius: corners(28),
            }),
          ]),
          col(
            [
              bound('user.realName', { fontSize: 18, fontWeight: '700' }),
              bound('common.userGroupName', { fontSize: 12, fontColor: accent }),
            ],
            { margin: sides(0, 0, 0, 12), link: page('/pages/personalSon/SetInfo'), ...isMember },
          ),
          col([text('登录 / 注册', { fontSize: 18, fontWeight: '700' })], {
            margin: sides(0, 0, 0, 12),
            link: '/pages/loginSon/qzlogin',
            ...isVisitor,
          }),
        ]),
      ],
      { padding: sides(26, 16, 28), backgroundImage: '/apph5/assets/designs/home-top.png', width: 375 },
    ),
  ]),
  layout(
    first + 1,
    [
      row([
        amount(
          '账户余额',
          {
            filterScript:
              'config.text = bindData.common.userAmountInfo.id ? getCurrencySymbol() + bindData.common.userAmountInfo.fundBalanceTransferSelectedCurrencyAmount : "--"',
          },
          '/pages/userPages/income',
          124,
        ),
        amount(
          '优惠券',
          { bindDataKey: 'common.userAmountInfo.couponNum' },
          '/pages/userPages/coupons/index',
        ),
        amount('积分', { bindDataKey: 'common.userAmountInfo.integral' }, '/pages/userPages/points/index'),
      ]),
      line([text('充值', { fontColor: '#ffffff', fontWeight: '600' })], {
        link: page('/pages/userPages/recharge/h5Recharge'),
        width: 325,
        height: 40,
        margin: sides(14, 0, 0),
        backgroundColor: accent,
        radius: corners(20),
        justifyContent: 'center',
      }),
    ],
    { ...card, padding: sides(16, 13) },
  ),
  layout(
    first + 2,
    [
      row(
        [
          col([title('我的包裹')]),
          col([text('查看全部', { fontSize: 12, fontColor: soft })], {
            link: parcelPageLinks.byState,
            padding: sides(12, 0, 12, 24),
          }),
        ],
        { justifyContent: 'space-between' },
      ),
      row(
        [
          figure('在途包裹', 'truck', `${pageKey}.totalData.waitInboundNum`, parcelLists.onTheWay),
          figure('待打包', 'tabPackage', `${pageKey}.totalData.arrived`, parcelLists.arrived),
          figure(
            '待付款',
            'goldCard',
            `${pageKey}.totalData.waitPayOrderNum`,
            '/pages/collectiveTransport/ParcelOrderList',
          ),
          figure(
            '集运订单',
            'orderIcon',
            `${pageKey}.totalData.allOrderNum`,
            '/pages/collectiveTransport/ParcelOrderList',
          ),
        ],
        { margin: sides(2, 0, 0) },
      ),
    ],
    { ...card, padding: sides(4, 13, 14) },
  ),
  layout(
    first + 3,
    [
      title('我的服务'),
      row(
        [
          service('收货地址', 'countryaddr', page('/pages/userPages/address/list')),
          service('仓库地址', 'warehouse', { type: 'appPage', value: '/pages/warehouse/list' }),
          service('邀请好友', 'person', page('/pages/userPages/proxy/invite')),
          service('联系客服', 'clientService', {
            type: 'appPage',
            value: '/pages/userPages/client/ClientPage',
          }),
          service('发票', 'goldDetails', page('/pages/userPages/invoice/InvoiceIssue')),
          service('意见反馈', 'comment', page('/pages/userPages/feedback/Feedback')),
          service('新手教学', 'help', { type: 'appPage', value: '/pages/active/detail?url=no-pay-guide' }),
        ],
        { isNoWrap: false, margin: sides(4, 0, 0) },
      ),
    ],
    { ...card, padding: sides(14, 13, 6) },
  ),
  layout(
    first + 5,
    [
      title('代购商城'),
      row(
        [
          service('淘宝商城', 'home', { type: 'appPage', value: '/pages/mall/tbGlobal/index' }),
          service('1688商城', 'store', { type: 'appPage', value: '/pages/mall/Purchase1688/index' }),
          service('返利商城', 'tbShare', { type: 'appPage', value: '/pages/mall/distributionMall/index' }),
          service('购物车', 'tbCart', page('/pages/mall/CartList')),
          service('贴链接找货', 'source', {
            type: 'appPage',
            value: '/pages/mall/tbGlobal/FindTbGlobalDetailPagePage',
          }),
          service('1688链接找货', 'source', {
            type: 'appPage',
            value: '/pages/mall/Purchase1688/Find1688DetailPage',
          }),
          service('淘宝订单', 'orderIcon', page('/pages/mall/tbGlobal/OrderDetailTbGlobalList')),
          service('1688订单', 'orderIcon', page('/pages/mall/Purchase1688/OrderDetail1688List')),
          service('代购申请', 'comment', page('/pages/mall/center/WaitPayList')),
          service('我的收藏', 'star', page('/pages/mall/distributionMall/common/collect')),
          service('浏览足迹', 'footprint', page('/pages/mall/distributionMall/common/FootPrint')),
        ],
        { isNoWrap: false, margin: sides(4, 0, 0) },
      ),
    ],
    { ...card, padding: sides(14, 13, 6) },
  ),
  layout(
    first + 4,
    [
      setting('语言', { type: 'pageMethods', value: `${pageKey}.toggleLocale` }),
      setting('账号设置', page('/pages/personalSon/Settings')),
      setting('关于我们', { type: 'appPage', value: '/pages/active/detail?url=mobileAboutus' }),
      setting('退出登录', { type: 'pageMethods', value: `${pageKey}.signOut.1` }, isMember),
    ],
    { ...card, padding: sides(4, 13) },
  ),
]

/**
 * The key `user_page` goes into the data paths and the `pageMethods` links, so it must be the key
 * of this very page design. Starting at 9011, the layouts take the ids 9011 to 9016.
 */
export const user = [{ info, langJson, elements: memberParts('user_page', 9011) }]
