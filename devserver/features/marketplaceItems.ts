import { CustomResponse, type Call, type Feature } from '../backend'
import { marketPage } from '../marketPage'

// Simplified item pages of marketplace sites. Like the real ones, they load their data by requests.

const title = (text: string) => `<h1>${text}</h1>`
const picture = ({ origin }: Call, name: string) =>
  `${origin.replace(/^http:/, '')}/storage/goods/${name}.svg`

const xhsApi = '/storage/market/xhs/api/store/jpd/edith/detail/h5/toc'

const xhsPage = (call: Call) =>
  marketPage(
    call,
    `${title('小红书商城')}
    <script>
      addEventListener('load', function () {
        setTimeout(function () {
          var request = new XMLHttpRequest()
          request.onload = function () { window.shown = JSON.parse(request.responseText).data.template_data.length }
          request.open('GET', '${xhsApi}?item_id=' + (new URLSearchParams(location.search).get('id') || '65f0c2') +
            '&xsec_source=app_share&xsec_token=' + encodeURIComponent('AB+c/d=') + '&version=0.0.5')
          request.send()
        }, 100)
      })
    </script>`,
  )

const xhsDetail = (call: Call) => ({
  success: true,
  data: {
    template_data: [
      {
        descriptionH5: { name: '手工编织包', skuId: 'x1' },
        priceH5: { highlightPrice: 128, dealPrice: { price: 99.9 } },
        carouselH5: {
          images: [{ url: picture(call, '0-1') }, { url: picture(call, '2-1') }, { text: 'video' }],
          skuId: 'x1',
          stockStatus: 1,
        },
        selectedH5: { skuId: 'x1', text: '米色 小号' },
        sellerH5: { name: '山野手作' },
        profitBarV1: { tags: ['满200减20', '包邮'] },
        graphicDetailsV4: { description: '纯手工，约7天发货' },
      },
    ],
  },
})

const xhsVariant = (id: string, colour: string, size: string, price: number, more: object) => ({
  contentE1: { id, variants: [{ value: colour }, { value: size }], price, stockStatus: 1, ...more },
  headerV4: price > 130 ? {} : { dealPrice: '99.90' },
})

/** The variants of a Xiaohongshu item, or an error if the request lacks the page's token. */
const xhsVariants = ({ query }: Call) =>
  query.get('item_id') && query.get('xsec_token') === 'AB+c/d='
    ? {
        success: true,
        data: {
          template_data: [
            xhsVariant('x1', '米色', '小号', 128, { selected: true }),
            xhsVariant('x2', '米色', '大号', 158, {}),
            xhsVariant('x3', '棕色', '小号', 128, { stockStatus: 0 }),
            { banner: {} },
          ],
        },
      }
    : { success: false, msg: '参数错误' }

const goofishApi = '/storage/market/goofish/h5'

const goofishItem = (call: Call) => ({
  itemDO: {
    itemId: Number(call.query.get('id')) || 730011220033,
    title: '二手87键机械键盘',
    soldPrice: '216.00',
    minPrice: '199',
    desc: '用了半年，九成新，茶轴。',
    imageInfos: [{ url: picture(call, 'keyboard') }, { url: picture(call, '5-0') }],
    skuList: [
      {
        skuId: 1,
        propertyList: [{ propertyText: '轴体', valueText: '茶轴' }],
        priceInCent: 1999,
        quantity: 1,
      },
      { skuId: 2, propertyList: [{ propertyText: '轴体', actualValueText: '青轴' }], price: 15000 },
    ],
  },
  sellerDO: { nick: '键盘收藏家' },
})

/**
 * Details of a Goofish item. The first request gets an error and a token, with which the next request succeeds. Item 0
 * has been deleted.
 */
const goofishDetail = (call: Call) => {
  if (call.headers.cookie?.includes('_m_h5_tk=')) {
    return call.query.get('id') === '0'
      ? { ret: ['FAIL_BIZ_ITEM_DELETED::宝贝已下架'], data: {} }
      : { data: goofishItem(call) }
  }
  throw new CustomResponse(
    200,
    { ret: ['FAIL_SYS_TOKEN_EMPTY::令牌为空'], data: {} },
    { 'Set-Cookie': '_m_h5_tk=1_1; path=/' },
  )
}

const requestScript = (names: string[]) => `<script>
  function load(name) {
    fetch('${goofishApi}/' + name + '/1.0/' + location.search, { method: 'POST' })
      .then(function (response) { return response.json() })
      .then(function (answer) {
        if (/TOKEN/.test(answer.ret)) return load(name)
        window.shown = (window.shown || 0) + 1
      })
  }
  addEventListener('load', function () {
    ${JSON.stringify(names)}.forEach(function (name, index) {
      setTimeout(function () { load(name) }, 300 * index)
    })
  })
</script>`

/**
 * Ways in which a Goofish page can contain the item's data, selected by `?from=…`. By default, the page requests the
 * data.
 */
const goofishSources: Record<string, (call: Call) => string> = {
  data: (call) => `<script>window.__data = ${JSON.stringify({ data: goofishItem(call) })}</script>`,
  text: ({ origin }) =>
    `<div class="item-title">二手露营折叠椅</div><div class="price--1">¥ 12,800.50</div><div class="price--2">¥300</div>
    <img src="${origin}/storage/goods/chair.svg?taobao"><img src="${origin}/storage/goods/chair.svg?taobao-icon">`,
  nothing: () => '',
}

const goofishPage = (call: Call) =>
  marketPage(
    call,
    goofishSources[call.query.get('from') ?? '']?.(call) ??
      title('闲鱼') + requestScript(['mtop.taobao.idle.user.page.head', 'mtop.taobao.idle.pc.detail']),
  )

/** The page behind a Goofish short link, which redirects by script. */
const goofishTransit = (call: Call) =>
  marketPage(
    call,
    `<script>addEventListener('load', function () { location.replace('/storage/market/goofish/item' + location.search) })</script>`,
  )

/** Returns an image of the share sheet in the marketplace's app, with "Copy link" highlighted. */
function drawLinkGuide(): never {
  const choices = ['微信', '朋友圈', '复制链接', '更多']
    .map(
      (name, index) =>
        `<circle cx="${45 + index * 95}" cy="500" r="26" fill="${index === 2 ? '#ffd400' : '#e8ebf0'}"/>
        <text x="${45 + index * 95}" y="548" text-anchor="middle" font-size="14">${name}</text>`,
    )
    .join('')
  throw new CustomResponse(
    200,
    `<svg xmlns="http://www.w3.org/2000/svg" width="375" height="600" viewBox="0 0 375 600" font-family="sans-serif">
      <path d="M0 0h375v600H0z" fill="#8a8f98"/><path d="M0 420h375v180H0z" fill="#fff"/>
      <text x="187" y="452" text-anchor="middle" font-size="16">分享到</text>${choices}
      <path d="M235 380v60m-10-12 10 14 10-14" fill="none" stroke="#ffd400" stroke-width="5"/>
    </svg>`,
    { 'Content-Type': 'image/svg+xml' },
  )
}

export const marketplaceItems: Feature = {
  files: {
    'GET /market/xhs/goods-detail': xhsPage,
    [`GET ${xhsApi.replace('/storage', '')}`]: xhsDetail,
    [`GET ${xhsApi.replace('/storage', '')}/variant`]: xhsVariants,
    'GET /market/goofish/item': goofishPage,
    'GET /market/goofish/transit': goofishTransit,
    'GET /market/goofish/link-guide.svg': drawLinkGuide,
    '/market/goofish/h5/mtop.taobao.idle.user.page.head/1.0/': () => ({ data: { baseInfo: { fans: 12 } } }),
    '/market/goofish/h5/mtop.taobao.idle.pc.detail/1.0/': goofishDetail,
  },
}
