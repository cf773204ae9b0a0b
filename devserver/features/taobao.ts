import { Answer, type Call, type Feature } from '../backend'
import { marketPage } from '../marketPage'
import { buyerPages, buyerParcels } from '../seeds/marketOrders'
import { taobaoCart } from '../seeds/taobaoCart'
import { withPictures } from './marketplaces'

// Simplified cart and order pages of Taobao. They load data in one of the ways that the real ones use, selected by
// `?by=xhr`, `fetch` or `jsonp`. With `?by=none` they request nothing, so that the app can't read them.

const api = {
  cart: 'mtop.trade.query.bag',
  orders: 'mtop.taobao.order.querylist',
  parcels: 'mtop.taobao.logistics.query',
}

/** A list that requests its first page at once, and the following ones when it is scrolled. */
const listPage = (name: keyof typeof api, pages: number, shown: string) => (call: Call) =>
  marketPage(
    call,
    `<div id="list" style="height:500px;overflow:auto"><div id="rows" style="height:900px">${shown}</div></div>
    <script>
      var ways = {
        xhr: function (address, hear) {
          var request = new XMLHttpRequest()
          request.onload = function () { hear(JSON.parse(request.responseText)) }
          request.open('GET', address)
          request.send()
        },
        fetch: function (address, hear) {
          fetch(address).then(function (answer) { return answer.json() }).then(hear)
        },
        jsonp: function (address, hear) {
          var name = 'mtopjsonp' + page
          window[name] = function (answer) {
            delete window[name]
            hear(answer)
          }
          var script = document.createElement('script')
          script.src = address + '&type=jsonp&callback=' + name
          document.head.appendChild(script)
        },
        none: function () {}
      }
      var way = ways[new URLSearchParams(location.search).get('by') || 'jsonp']
      var list = document.getElementById('list')
      var page = 0
      var isAsking = false
      window.shown = 0
      function ask() {
        if (isAsking || page === ${pages}) return
        isAsking = true
        page += 1
        way('/storage/market/taobao/h5/${api[name]}/1.0/?page=' + page + '&' + location.search.slice(1), function (answer) {
          isAsking = false
          window.shown += Object.keys(answer.data).length
          document.getElementById('rows').style.height = 900 + page * 600 + 'px'
        })
      }
      ask()
      list.addEventListener('scroll', ask)
    </script>`,
  )

/** Responds with JSON, or with a JSONP script. */
function answer({ query }: Call, name: keyof typeof api, data: object) {
  const reply = { api: api[name], ret: ['SUCCESS::调用成功'], data }
  const callback = query.get('callback')
  if (!callback) return reply
  const script = `${callback.replace(/\W/g, '')}(${JSON.stringify(reply)})`
  throw new Answer(200, script, { 'Content-Type': 'text/javascript; charset=utf-8' })
}

const pageOf = <Page>(pages: Page[], { query }: Call) => pages[Number(query.get('page')) - 1]

const cartPage = listPage(
  'cart',
  taobaoCart().length,
  taobaoCart()
    .flatMap((entries) => Object.keys(entries))
    .filter((name) => name.startsWith('item_'))
    .map((name) => name.slice(5))
    .map((id) => `<p><a href="/storage/market/taobao/item.htm?id=${id}">商品 ${id}</a></p>`)
    .join(''),
)

const orderOf =
  ({ origin }: Call) =>
  ({ id, statusLabel, sumPayment, orderEntries }: (typeof buyerPages)[number][number]) => ({
    id,
    statusInfo: { text: statusLabel },
    payInfo: { actualFee: (Number(sumPayment) / 100).toFixed(2) },
    operations: { logistics: `${origin}/storage/market/taobao/logistics.html?by=xhr&orderId=${id}` },
    subOrders: orderEntries.map(({ productName, imageUrl, unitPrice, quantity }, index) => ({
      id: `${id}${index}`,
      itemInfo: { title: productName, pic: imageUrl },
      priceInfo: { realTotal: (Number(unitPrice) / 100).toFixed(2) },
      quantity: String(quantity),
    })),
  })

export const taobao: Feature = {
  files: {
    'GET /market/taobao/cart/index.html': cartPage,
    [`GET /market/taobao/h5/${api.cart}/1.0/`]: (call) =>
      answer(call, 'cart', { data: withPictures(call, pageOf(taobaoCart(), call)) }),
    'GET /market/taobao/orders.html': listPage('orders', buyerPages.length, '我的订单'),
    [`GET /market/taobao/h5/${api.orders}/1.0/`]: (call) =>
      answer(call, 'orders', { mainOrders: withPictures(call, pageOf(buyerPages, call).map(orderOf(call))) }),
    'GET /market/taobao/logistics.html': listPage('parcels', 1, '查看物流'),
    [`GET /market/taobao/h5/${api.parcels}/1.0/`]: (call) =>
      answer(call, 'parcels', {
        packages: (buyerParcels[call.query.get('orderId') ?? ''] ?? []).map((mailNo) => ({ mailNo })),
      }),
  },
}
