import { CustomResponse, type Call } from './backend'

/** A third-party frame, such as an advertisement, that keeps posting forged messages to the app. */
const hostileFrame = `<script>
  var order = { order_sn: 'H1', orderId: 'H1', id: 'H1' }
  var item = { data: { itemDO: { title: 'hostile', soldPrice: '1' } } }
  var messages = [
    { ordersListData: [order], isLogined: true }, { now1688OrderDataList: [order] }, { ordersListData: 'x' },
    { now1688OrderDataList: [null] },
    { answers: [JSON.stringify({ itemId: 1, orderId: 1, list: [{ title: 'hostile', itemId: 1, quantity: 1 }] })] },
    { type: 'goofishProductData', data: item, success: true },
    { type: 'xhsProductData', data: { data: { template_data: [{}] } }, success: true },
    { type: 'urlChanged', url: 'file:///x' }, null, 7,
  ]
  setInterval(function () {
    messages.forEach(function (message) {
      if (window.ReactNativeWebView) window.ReactNativeWebView.postMessage(JSON.stringify(message))
    })
  }, 200)
</script>`

/**
 * Responds with a page of a marketplace site. With `?hostile`, it contains a frame from another origin that pretends to
 * be the page.
 */
export function marketPage({ query, origin, path }: Call, html: string): never {
  const other = origin.includes('localhost') ? 'http://127.0.0.1' : 'http://localhost'
  const port = new URL(origin).port
  const frame = query.has('hostile')
    ? `<iframe src="${other}:${port}/storage/market/advertisement" width="1" height="1"></iframe>`
    : ''
  throw new CustomResponse(
    200,
    `<!doctype html><html><head><meta charset="utf-8"><meta name="viewport" content="width=device-width">
    <title>${path}</title></head><body>${html}${frame}</body></html>`,
    { 'Content-Type': 'text/html; charset=utf-8' },
  )
}

export const advertisement = (call: Call) => marketPage(call, hostileFrame)
