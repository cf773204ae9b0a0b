import { injectedScript } from '@/components/webview/injectedScript'

export const jdListPath = '/order/orderlist_jdm.shtml'
export const jdListQuery = 'orderType=waitReceipt&source=m_inner_myJd.orderFloor_orderlist'
export const jdDetailPage = (site: string, orderId: string) =>
  `${site}/order/n_detail_jdm.shtml?deal_id=${encodeURIComponent(orderId)}`

/** `show` opens a URL with the site's own router. `postDetail` posts order details and returns to the list. */
const jdFunctions = `
    function show(address) {
      safely(function () {
        history.pushState({}, '', address)
        window.dispatchEvent(new PopStateEvent('popstate', { state: {} }))
      })
    }
    function isCall(address, name) {
      return address.indexOf('/client.action') >= 0 && address.indexOf('functionId=' + name) >= 0
    }
    function postDetail(text, wait, listAddress) {
      var answer = readJson(text)
      var order = answer && answer.body && answer.body.orderCommonVo
      if (!order || !order.orderId) return
      post({ jdDetailData: answer.body })
      setTimeout(function () { show(listAddress) }, wait)
    }`

/** Script that captures the orders that JD's order list loads. */
export const jdOrders = (site: string, signIn: string) =>
  injectedScript(
    '__orders',
    `
    ${jdFunctions}
    var listPage = ${JSON.stringify(site + jdListPath)}
    var orders = []
    var hasOrders = false
    function sendOrders() {
      post({ ordersListData: orders, isLogined: true })
    }
    window.uniSendMessage = post

    watch(
      function (address) { return isCall(address, 'order_list_m') || isCall(address, 'order_detail_m') },
      function (text, address) {
        if (!isCall(address, 'order_list_m')) return postDetail(text, 1000, listPage)
        var answer = readJson(text)
        var list = answer && answer.body && answer.body.orderList
        if (Array.isArray(list)) orders = orders.concat(list)
        hasOrders = true
        sendOrders()
      }
    )

    whenLoaded(function () {
      var timer = setInterval(function () {
        var address = location.href
        if (address.indexOf(listPage) === 0) {
          if (address.indexOf('orderType=waitReceipt') < 0) return
          var all = Array.from(document.querySelectorAll('[data-eparam]')).find(function (tab) {
            return tab.getAttribute('data-eparam').indexOf('全部') >= 0 &&
              String(tab.className).indexOf('index-module__cur') < 0
          })
          if (!all) return
          all.click()
          clearInterval(timer)
        } else if (address.indexOf(${JSON.stringify(signIn)}) === 0) post({ isUnLogin: true })
      }, 2000)
    })

    page.again = function () {
      if (hasOrders) sendOrders()
    }
    page.more = function () {
      var toTop = document.querySelector('[class*="index-module__return_top___"]')
      if (toTop) toTop.click()
      setTimeout(function () {
        var shown = Array.from(document.querySelectorAll('.taro_page_show')).pop()
        if (shown) shown.scrollTo(0, shown.scrollHeight)
        var isFinish = Array.from(document.querySelectorAll('taro-view-core')).some(function (view) {
          return view.textContent.indexOf('没有更多') >= 0
        })
        window.uniSendMessage({ isFinish: isFinish })
      }, 1000)
    }`,
  )

interface DetailScript {
  /** URL of the order list, from which an order is opened and to which the site returns. */
  listUrl: string
  openDelayMs: number
  returnDelayMs: number
  /** Id of an order that the script opens by itself, without a call of `openJdOrder`. */
  orderId?: string
}

/**
 * Script that captures order details, and opens only one order per page load. Native: web views also report the end of
 * loading after each step of the site's router, which would open the same order again.
 */
export const jdDetails = (site: string, { listUrl, openDelayMs, returnDelayMs, orderId }: DetailScript) =>
  injectedScript(
    '__details',
    `
    ${jdFunctions}
    var listAddress = ${JSON.stringify(listUrl)}
    var isOpened = false
    ${orderId ? `window.__ORDER_ID = ${JSON.stringify(orderId)}` : ''}
    window.goToOrderDetail = function (id) {
      if (!id || isOpened) return
      isOpened = true
      show(${JSON.stringify(jdDetailPage(site, ''))} + encodeURIComponent(id))
    }
    watch(
      function (address) { return isCall(address, 'order_detail_m') },
      function (text) { postDetail(text, ${returnDelayMs}, listAddress) }
    )
    whenLoaded(function () {
      setTimeout(function () {
        if (location.href.indexOf(listAddress) === 0) window.goToOrderDetail(window.__ORDER_ID)
      }, ${openDelayMs})
    })`,
  )

/** Script that opens an order as soon as the `jdDetails` script is ready. */
export const openJdOrder = (orderId: string) => `(function () {
  window.__ORDER_ID = ${JSON.stringify(orderId)}
  if (window.goToOrderDetail) window.goToOrderDetail(window.__ORDER_ID)
})();
true;`
