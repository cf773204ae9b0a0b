import { injectedScript } from '@/components/webview/injectedScript'

import { md5 } from './md5'

interface Gateway {
  gateway: string
  referrer: string
  appKey: string
}

/** Script that requests the parcels of an order, signed with the token from the site's cookies. */
const parcelQuery = ({ gateway, referrer, appKey }: Gateway) => `
    ${md5}
    window.getLogisticsByTradeId = function (tradeId, isSingleClick) {
      function answer(state, data) {
        window.post1688DataMessage({
          get1688LogisticsByTradeIdData: { state: state, tradeId: tradeId, isSingleClick: isSingleClick, data: data },
        })
      }
      var cookie = /(?:^|;\\s*)_m_h5_tk=([^;_]*)/.exec(document.cookie)
      if (!cookie || !cookie[1]) return answer('fail', '找不到token')
      var t = String(Date.now())
      var data = JSON.stringify({ orderId: String(tradeId), userType: 'buyer' })
      var appKey = ${JSON.stringify(appKey)}
      var query = {
        jsv: '2.7.0',
        appKey: appKey,
        t: t,
        sign: md5([cookie[1], t, appKey, data].join('&')),
        ecode: '1',
        type: 'json',
        valueType: 'string',
        disableTracker: 'true',
        api: 'mtop.1688.DeliveryOrderService.queryDeliveryOrderPackList',
        v: '1.0',
        preventFallback: 'true',
        dataType: 'jsonp',
      }
      var path = '/h5/mtop.1688.deliveryorderservice.querydeliveryorderpacklist/1.0/'
      fetch(${JSON.stringify(gateway)} + path + '?' + new URLSearchParams(query), {
        method: 'POST',
        body: 'data=' + encodeURIComponent(data),
        headers: {
          accept: 'application/json',
          'accept-language': 'zh-CN,zh;q=0.9',
          'content-type': 'application/x-www-form-urlencoded',
        },
        referrer: ${JSON.stringify(referrer)},
        referrerPolicy: 'strict-origin-when-cross-origin',
        mode: 'cors',
        credentials: 'include',
      })
        .then(function (response) { return response.json() })
        .then(function (reply) {
          var result = reply.ret && reply.ret[0]
          if (result === 'SUCCESS::调用成功') answer('success', reply.data && reply.data.model)
          else answer('fail', result)
        })
        .catch(function (error) { answer('fail', String(error)) })
    }`

const ordersApi = 'com.alibaba.shared.trade.service.mtoporderservice.querybuyerorderlist'

/**
 * Script that captures the orders that 1688's order list loads. The site loads more when its list is scrolled to the
 * end.
 */
export const buyerOrders = (parcels: Gateway) =>
  injectedScript(
    '__orders',
    `
    var api = ${JSON.stringify(ordersApi)}
    var orders

    window.post1688DataMessage = function (message) { post(message || {}) }
    function sendOrders() {
      window.post1688DataMessage({ now1688OrderDataList: orders })
    }
    function isFirstPage(request) {
      var text = safely(function () { return decodeURIComponent(request) }) || request
      return /page\\\\?"\\s*:\\s*\\\\?"?1\\\\?"?\\s*[,}]/.test(text)
    }

    watch(
      // The URL does not contain the name of the API.
      function () { return true },
      function (text, address, body) {
        if (text.indexOf(api) < 0) return
        var answer = readJson(text)
        if (!answer || answer.api !== api) return
        var model = answer.data && answer.data.model
        if (!orders || (model && isFirstPage(address + ' ' + body))) orders = []
        if (Array.isArray(model)) orders = orders.concat(model)
        sendOrders()
      }
    )

    page.again = function () {
      if (orders) sendOrders()
    }
    page.more = function () {
      var boxes = Array.from(document.querySelectorAll('[showshorizontalscrollindicator="false"]'))
      var list = boxes.find(function (box) { return box.clientHeight > 200 })
      if (!list) return
      list.scrollTo(0, 150000)
      setTimeout(function () {
        var isFinish = Array.from(document.querySelectorAll('span')).some(function (span) {
          return span.textContent.indexOf('已经没有') >= 0
        })
        window.post1688DataMessage({ isFinish: isFinish })
      }, 1000)
    }
    ${parcelQuery(parcels)}`,
  )

export const loadParcels = (orderId: string) =>
  `if (window.getLogisticsByTradeId) window.getLogisticsByTradeId(${JSON.stringify(orderId)}, true);\ntrue;`
