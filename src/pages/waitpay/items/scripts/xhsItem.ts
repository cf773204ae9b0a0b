import { injectedScript } from '@/components/webview/injectedScript'

/**
 * Script for Xiaohongshu item pages. Posts the responses to the site's own requests, and loads all variants once the
 * item is known. `site` is the base URL of Xiaohongshu's shop.
 */
export const xhsItem = (site: string) =>
  injectedScript(
    '__xhsItem',
    `
    var site = ${JSON.stringify(site)}
    function isVariant(address) {
      return address.includes('/toc/variant') || (address.includes('/variant') && address.includes('item_id'))
    }
    function isDetail(address) {
      return address.includes('/store/jpd/edith/detail') && !address.includes('/variant')
    }
    function loadVariants(address) {
      var query = new URL(address, site).searchParams
      var id = query.get('item_id')
      if (!id) return
      var source = query.get('xsec_source')
      var token = query.get('xsec_token')
      var request = new XMLHttpRequest()
      // The response is captured like those to the site's own requests.
      request.open('GET', site + '/api/store/jpd/edith/detail/h5/toc/variant?item_id=' + id +
        '&variant_click_type=1&source=h5&version=' + (query.get('version') || '0.0.5') +
        (source ? '&xsec_source=' + source : '') +
        (token ? '&xsec_token=' + encodeURIComponent(token) : ''))
      request.send()
    }
    watch(
      function (address) { return isVariant(address) || isDetail(address) },
      function (text, address) {
        if (isVariant(address)) {
          var variants = readJson(text)
          if (variants) post({ type: 'xhsVariantData', data: variants, success: true })
          return
        }
        try {
          post({ type: 'xhsProductData', data: JSON.parse(text), success: true })
        } catch (error) {
          return post({ type: 'error', message: 'Failed to parse response: ' + error.message })
        }
        setTimeout(function () { safely(function () { loadVariants(address) }) }, 300)
      })
    setTimeout(function () { post({ type: 'scriptInjected', success: true }) }, 500)`,
  )
