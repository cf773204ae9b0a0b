/*
 * Serves scrolling list pages for a cart, orders and parcels, together with the endpoints that
 * feed them. The script in a page requests one numbered page of results at a time, and `respond`
 * wraps the matching seed data as JSON or JSONP. Page and endpoint are tied by the names in `api`,
 * which occur both in the script's URL and in the route keys. The script also forwards the page's
 * own query string, which is how an `orderId` reaches the parcels endpoint.
 */
import { CustomResponse, type Call, type Feature } from '../backend'
import { marketPage } from '../marketPage'
import { buyerPages, buyerParcels } from '../seeds/marketOrders'
import { taobaoCart } from '../seeds/taobaoCart'
import { withPictures } from './marketplaces'

// Simplified cart and order pages of Taobao. `?by=xhr`, `fetch` or `jsonp` selects how they load their data. With
// `?by=none` they load nothing, so that the app finds no orders.

const api = {
  cart: 'mtop.trade.query.bag',
  orders: 'mtop.taobao.order.querylist',
  parcels: 'mtop.taobao.logistics.query',
}

/** A page with a list, which loads its first page of results at once and further ones while scrolling. */
const listPage = (name: keyof typeof api, pages: number, shown: string) => (call: Call) =>
  marketPage(
    call,
    `<div id="list" style="height:500px;overflow:auto"><div id="rows" style="height:900px">${shown}</div></div>
    <script>
      var loaders = {
        xhr: function (url, callback) {
          var request = new XMLHttpRequest()
          request.onload = function () { callback(JSON.parse(request.responseText)) }
          request.open('GET', url)
          request.send()
        },
        fetch: function (url, callback) {
          fetch(url).then(function (response) { return response.json() }).then(callback)
        },
        jsonp: function (url, callback) {
          var name = 'mtopjsonp' + page
          window[name] = function (response) {
            delete window[name]
            callback(response)
          }
          var script = document.createElement('script')
          script.src = url + '&type=jsonp&callback=' + name
          document.head.appendChild(script)
        },
        none: function () {}
      }
      var request = loaders[new URLSearchParams(location.search).get('by') || 'jsonp']
      var list = document.getElementById('list')
      var page = 0
      var isLoading = false
      window.shown = 0
      function load() {
        if (isLoading || page === ${pages}) return
        isLoading = true
        page += 1
        request('/storage/market/taobao/h5/${api[name]}/1.0/?page=' + page + '&' + location.search.slice(1), function (response) {
          isLoading = false
          window.shown += Object.keys(response.data).length
          document.getElementById('rows').style.height = 900 + page * 600 + 'px'
        })
      }
      load()
      list.addEventListener('scroll', load)
    </script>`,
  )

/** Responds with JSON, or with a JSONP script. */
function respond({ query }: Call, name: keyof typeof api, data: object) {
  const responseBody = { api: api[name], ret: ['SUCCESS::调用成功'], data }
  // The page's loader names its callback after the page number, such as `mtopjsonp1`, so each
  // response has its own function. Characters other than letters, digits and underscores are
  // removed before the name goes into the script.
  const callback = query.get('callback')
  if (!callback) return responseBody
  const script = `${callback.replace(/\W/g, '')}(${JSON.stringify(responseBody)})`
  throw new CustomResponse(200, script, { 'Content-Type': 'text/javascript; charset=utf-8' })
}

/**
 * Pages count from 1 and the array from 0, so `page=1` reads the first entry. A missing number or
 * one past the end gives `undefined`; the page script stops at the last page and so does not ask
 * for more.
 */
const pageOf = <Page>(pages: Page[], { query }: Call) => pages[Number(query.get('page')) - 1]

/**
 * The number of pages and the links both come from the seed. Only keys such as `item_123` are
 * items, and cutting five characters leaves the id 123. The links of all pages are in the HTML
 * from the start, and loading only adds height.
 */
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

/**
 * Takes the call first because the logistics link needs its origin, and returns a function for
 * `map`. Amounts are in hundredths, so 12850 becomes 128.50. The entries of order 88 get the ids
 * 880, 881 and so on.
 */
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

/**
 * The keys leave out the `/storage` prefix that the links and the script's requests carry.
 */
export const taobao: Feature = {
  files: {
    'GET /market/taobao/cart/index.html': cartPage,
    [`GET /market/taobao/h5/${api.cart}/1.0/`]: (call) =>
      respond(call, 'cart', { data: withPictures(call, pageOf(taobaoCart(), call)) }),
    'GET /market/taobao/orders.html': listPage('orders', buyerPages.length, '我的订单'),
    // Converts only the requested page of orders, so the page number has to exist.
    [`GET /market/taobao/h5/${api.orders}/1.0/`]: (call) =>
      respond(call, 'orders', {
        mainOrders: withPictures(call, pageOf(buyerPages, call).map(orderOf(call))),
      }),
    'GET /market/taobao/logistics.html': listPage('parcels', 1, '查看物流'),
    // An unknown or missing `orderId` gives an empty package list in a successful response.
    [`GET /market/taobao/h5/${api.parcels}/1.0/`]: (call) =>
      respond(call, 'parcels', {
        packages: (buyerParcels[call.query.get('orderId') ?? ''] ?? []).map((mailNo) => ({ mailNo })),
      }),
  },
}
