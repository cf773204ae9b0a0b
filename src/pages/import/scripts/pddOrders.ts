import { injectedScript } from '@/components/webview/injectedScript'

const fields = [
  'order_sn',
  'order_status_prompt',
  'tracking_number',
  'order_goods',
  'order_time',
  'goods_name',
  'goods_price',
  'goods_number',
  'thumb_url',
]
const camelCase = (key: string) => key.replace(/_([a-z])/g, (_, letter: string) => letter.toUpperCase())

export const pddOrdersPage = (site: string) => `${site}/orders.html`

/** Script that captures the orders embedded in PDD's order list, and those that load while it is scrolled. */
export const pddOrders = (site: string) =>
  injectedScript(
    '__orders',
    `
    var fields = ${JSON.stringify([...fields, ...fields.map(camelCase)])}
    var orders

    function pick(order) {
      var kept = {}
      fields.forEach(function (field) {
        if (order && order[field] !== undefined) kept[field] = order[field]
      })
      return kept
    }
    function send(message) {
      message.ordersListData = Array.from(message.ordersListData || [], pick)
      post(message)
    }
    function sendOrders() {
      send({ ordersListData: orders, isLogined: true })
    }
    function isAtStart() {
      return location.href.indexOf('type=3') >= 0
    }

    watch(
      function (address) { return address.split('?')[0].indexOf('api/api/aristotle/order_list') >= 0 },
      function (text) {
        var answer = readJson(text)
        if (!answer) return
        send({ responseText: text, debugger: true })
        send({ changeLoading: false, debugger: true })
        if (Array.isArray(answer.orders) && answer.orders.length) {
          orders = (orders || []).concat(answer.orders)
          sendOrders()
        } else if (!isAtStart()) send({ finish: true, ordersListData: orders, isLogined: true })
      }
    )

    function readStart() {
      var found = safely(function () {
        // Goods names may contain "};": the expression matches up to the last one.
        return JSON.parse(/window\\.rawData\\s*=(.*\\});/.exec(document.body.innerHTML)[1]).ordersStore.orders
      })
      // Responses that have arrived already belong after the embedded orders.
      orders = (Array.isArray(found) ? found : []).concat(orders || [])
      setTimeout(sendOrders, 500)
    }
    whenLoaded(function () {
      setTimeout(function () {
        if (location.href.indexOf(${JSON.stringify(pddOrdersPage(site))}) !== 0) return
        readStart()
        if (!isAtStart()) return
        setTimeout(function () {
          var tab = document.querySelector('.fixed-nav-item-orders')
          if (tab) tab.click()
        }, 500)
      }, 500)
    })

    page.again = function () {
      if (orders) sendOrders()
    }
    page.more = function () {
      var body = document.body
      var root = document.documentElement
      var height = Math.max(
        body.scrollHeight, body.offsetHeight, root.clientHeight, root.scrollHeight, root.offsetHeight
      )
      window.scrollTo(0, height - (window.innerHeight || root.clientHeight))
    }`,
  )
