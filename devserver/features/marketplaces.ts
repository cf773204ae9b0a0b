import { createHash } from 'node:crypto'

import { CustomResponse, type Call, type Feature } from '../backend'
import { advertisement, marketPage } from '../marketPage'
import {
  buyerPages,
  buyerParcels,
  jdAll,
  jdOlder,
  jdWaiting,
  pddLater,
  pddStart,
} from '../seeds/marketOrders'

// Simplified order pages of marketplace sites. Like the real ones, they request orders while they load and when they
// are scrolled.

/** Makes image URLs absolute, as on other sites. */
export const withPictures = <Data>({ origin }: Call, data: Data): Data =>
  JSON.parse(JSON.stringify(data).replaceAll('"/storage/', `"${origin}/storage/`))

const pddPage = (call: Call) =>
  marketPage(
    call,
    `<a class="fixed-nav-item-orders" href="#">全部</a><div id="list" style="height:1600px">拼多多订单</div>
    <script>window.rawData=${JSON.stringify({ ordersStore: { orders: withPictures(call, pddStart) } })};</script>
    <script>
      document.querySelector('.fixed-nav-item-orders').onclick = function (event) {
        event.preventDefault()
        history.replaceState({}, '', location.pathname + '?' + new URLSearchParams(location.search).toString().replace('type=3&', ''))
      }
      var page = 1
      var isLoading = false
      addEventListener('scroll', function () {
        if (isLoading || innerHeight + scrollY < document.documentElement.scrollHeight - 50) return
        isLoading = true
        var request = new XMLHttpRequest()
        request.open('POST', '/storage/market/pdd/proxy/api/api/aristotle/order_list?page=' + ++page)
        request.onload = function () {
          var orders = JSON.parse(request.responseText).orders
          window.shown = (window.shown || 0) + orders.length
          document.getElementById('list').style.height = 1600 + page * 400 + 'px'
          isLoading = false
        }
        request.send('{}')
      })
    </script>`,
  )

const buyerApi = 'com.alibaba.shared.trade.service.mtoporderservice.querybuyerorderlist'

const buyerPage = (call: Call) =>
  marketPage(
    call,
    `<div id="list" showshorizontalscrollindicator="false" style="height:500px;overflow:auto">
      <div id="orders" style="height:900px">买家订单</div>
    </div>
    <script>
      document.cookie = '_m_h5_tk=${createHash('md5').update('1688').digest('hex')}_1700000000000; path=/'
      var list = document.getElementById('list')
      var page = 0
      var isLoading = false
      function load() {
        if (isLoading || page >= ${buyerPages.length}) return
        isLoading = true
        page += 1
        var request = new XMLHttpRequest()
        request.open('POST', '/storage/market/1688/h5/${buyerApi}/1.0/')
        request.setRequestHeader('Content-Type', 'application/x-www-form-urlencoded')
        request.onreadystatechange = function () {
          if (request.readyState !== XMLHttpRequest.DONE) return
          isLoading = false
          document.getElementById('orders').style.height = 900 + page * 600 + 'px'
          if (page >= ${buyerPages.length}) {
            document.getElementById('orders').insertAdjacentHTML('beforeend', '<span>已经没有更多了</span>')
          }
        }
        request.send('data=' + encodeURIComponent(JSON.stringify({ page: page, pageSize: 2 })))
      }
      load()
      list.addEventListener('scroll', load)
    </script>`,
  )

const buyerOrders = (call: Call) => ({
  api: buyerApi,
  ret: ['SUCCESS::调用成功'],
  data: { model: withPictures(call, buyerPages[Number(JSON.parse(call.body.data).page) - 1] ?? []) },
})

function buyerOrderParcels({ query, body, headers }: Call) {
  const token = /_m_h5_tk=([^;_]*)/.exec(headers.cookie ?? '')?.[1]
  const signed = [token, query.get('t'), '30968213', body.data].join('&')
  if (createHash('md5').update(signed).digest('hex') !== query.get('sign')) {
    return { ret: ['FAIL_SYS_ILLEGAL_ACCESS::非法请求'] }
  }
  const numbers = buyerParcels[JSON.parse(body.data).orderId] ?? []
  return { ret: ['SUCCESS::调用成功'], data: { model: numbers.map((mailNo) => ({ mailNo })) } }
}

const jdSignIn = (call: Call) =>
  marketPage(
    call,
    `<button onclick="document.cookie = 'pt_key=1; path=/'; location.href = decodeURIComponent(location.search.split('returnurl=')[1])">登录京东</button>`,
  )

function jdPage(call: Call): never {
  if (!call.headers.cookie?.includes('pt_key=')) {
    const back = encodeURIComponent(
      `${call.origin}/storage/market/jd/order/orderlist_jdm.shtml?${call.query}`,
    )
    throw new CustomResponse(302, '', { Location: `/storage/market/jd/login?returnurl=${back}` })
  }
  return marketPage(
    call,
    `<a data-eparam='{"tab":"待收货"}' class="index-module__cur">待收货</a>
    <a id="all" data-eparam='{"tab":"全部"}' class="tab">全部</a>
    <div id="page" class="taro_page_show" style="height:500px;overflow:auto">
      <div style="height:1200px">京东订单</div><taro-view-core id="end"></taro-view-core>
    </div>
    <a id="top" class="index-module__return_top___1">顶部</a>
    <script>
      var page = document.getElementById('page')
      var remaining = []
      var isLoading = false
      window.details = 0
      function load(name, more) {
        return fetch('/storage/market/jd/client.action?functionId=' + name + more, { method: 'POST' })
          .then(function (response) { return response.json() })
      }
      function loadNext() {
        if (isLoading || !remaining.length) return
        isLoading = true
        var parts = remaining
        load('order_list_m', '&part=' + parts.shift()).then(function () {
          // The member has selected another tab since.
          if (parts !== remaining) return
          isLoading = false
          if (!remaining.length) document.getElementById('end').textContent = '没有更多了'
        })
      }
      function selectTab(parts) {
        remaining = parts
        isLoading = false
        document.getElementById('end').textContent = ''
        loadNext()
      }
      selectTab(['waiting'])
      document.getElementById('all').onclick = function () {
        this.className = 'index-module__cur'
        selectTab(['all', 'older'])
      }
      document.getElementById('top').onclick = function () { page.scrollTo(0, 0) }
      page.addEventListener('scroll', function () {
        if (page.scrollTop + page.clientHeight > page.scrollHeight - 50) loadNext()
      })
      addEventListener('popstate', function () {
        if (location.href.indexOf('n_detail_jdm') < 0) return
        window.details += 1
        load('order_detail_m', '&deal_id=' + new URLSearchParams(location.search).get('deal_id'))
      })
    </script>`,
  )
}

function jdResponse(call: Call) {
  const { query } = call
  if (query.get('functionId') === 'order_list_m') {
    const lists: Record<string, unknown[]> = { waiting: jdWaiting, all: jdAll, older: jdOlder }
    return { code: '0', body: { orderList: withPictures(call, lists[query.get('part') ?? ''] ?? []) } }
  }
  const orderId = query.get('deal_id')
  const order = jdAll.find((one) => one.orderId === orderId)
  return {
    code: '0',
    body: order && {
      orderCommonVo: {
        orderId,
        orderStatusName: order.orderStatusInfo.orderStatusName,
        orderPrice: order.shouldPay,
        orderTime: '2024-05-01 12:00:00',
      },
    },
  }
}

export const marketplaces: Feature = {
  files: {
    'GET /market/advertisement': advertisement,
    'GET /market/pdd/orders.html': pddPage,
    '/market/pdd/proxy/api/api/aristotle/order_list': ({ query }) => ({
      orders: query.get('page') === '2' ? pddLater : [],
    }),
    'GET /market/1688/page/buyerOrderList.html': buyerPage,
    [`/market/1688/h5/${buyerApi}/1.0/`]: buyerOrders,
    '/market/1688/h5/mtop.1688.deliveryorderservice.querydeliveryorderpacklist/1.0/': buyerOrderParcels,
    'GET /market/jd/login': jdSignIn,
    'GET /market/jd/order/orderlist_jdm.shtml': jdPage,
    '/market/jd/client.action': jdResponse,
  },
}
