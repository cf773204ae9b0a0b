/*
 * Builds two scripts, as text, that run inside a web page and report an item through `post`.
 * `goofishItem` listens to the site's requests from the start, looks at the page data after 2, 4,
 * 6, 8 and 15 seconds, and reads the visible text only if that last look fails.
 * `window.__goofishDataExtracted` ends the looks at page data and text once something was posted,
 * but a later request is still posted, so the receiver has to cope with several messages.
 * `goofishImport` has no such fallbacks. Backslashes are doubled because the template literal
 * consumes one of each pair.
 */
import { injectedScript } from '@/components/webview/injectedScript'

/**
 * Settings that are written into the script with `JSON.stringify`, which turns them into quoted
 * literals. The script runs in the page and cannot reach the app's variables, so values have to be
 * plain JSON data. They are fixed at the moment the script text is built.
 */
interface GoofishSite {
  /** Base URL of the site. */
  site: string
  /**
   * Hosts that count as the marketplace, written without a leading dot. The script puts a dot
   * before both sides and compares the ends: `goofish.com` matches itself and `h5.goofish.com`,
   * but not `notgoofish.com`. The path must also start with `/item`, unless the address starts
   * with `site` + '/item'.
   */
  domains: string[]
  /** Host of the redirect pages behind short links. */
  transitHost: string
  /**
   * Looked for anywhere in a picture's address, not just in its host. It matters only when the
   * item is read from the visible text: pictures with this text or `taobao` in their address are
   * kept, those with `icon` or `avatar` are dropped, and the first five are posted.
   */
  pictureDomain: string
}

/**
 * Whether a response means that the item does not exist. After other errors (missing token, captcha), the site retries
 * or has the item in its page data.
 */
const hasNone = `function hasNone(answer) { return /^(SUCCESS|FAIL_BIZ)/.test(answer.ret) }`

/**
 * Script for Goofish item pages. Posts the item from the site's own request, from its initial page data, or as a last
 * resort from its visible text.
 */
export const goofishItem = ({ site, domains, transitHost, pictureDomain }: GoofishSite) =>
  injectedScript(
    '__goofishItem',
    `
    var site = ${JSON.stringify(site)}
    var domains = ${JSON.stringify(domains)}
    function isItemPage() {
      if (location.href.indexOf(site + '/item') === 0) return true
      return location.hostname !== ${JSON.stringify(transitHost)} && location.pathname.indexOf('/item') === 0 &&
        domains.some(function (domain) { return ('.' + location.hostname).endsWith('.' + domain) })
    }
    function postItem(source, answer) {
      window.__goofishDataExtracted = true
      post({ type: 'goofishProductData', data: answer, success: true, source: source })
    }

    var names = /\\/h5\\/mtop\\.taobao\\.idle|idle\\.(pc|item|h5|user|user\\.page\\.my)\\.detail/
    ${hasNone}
    watch(
      function (address) { return names.test(address) },
      function (text, address) {
        var answer = readJson(text)
        if (!answer) return
        // The site sends many other requests, too.
        var isAboutItem = /idle\\.(pc|item|h5)\\.detail/.test(address)
        if ((answer.data && answer.data.itemDO) || (isAboutItem && hasNone(answer))) postItem('api', answer)
      })

    function tryPageData() {
      if (window.__goofishDataExtracted) return true
      return ['__INITIAL_STATE__', '__data', 'g_initialData', 'pageData', '__pageData__'].some(function (name) {
        var content = safely(function () { return window[name].data.itemDO && window[name] })
        if (content) postItem('pageData', content)
        return Boolean(content)
      })
    }
    window.__tryExtractGoofishData = tryPageData

    function firstText(selectors, read) {
      return selectors.reduce(function (found, selector) {
        var element = found ? null : document.querySelector(selector)
        return found || (element && read(element.textContent.trim())) || ''
      }, '')
    }
    function tryText() {
      var title = firstText(['h1', '[class*="title"]', '[class*="Title"]', '[class*="name"]'], function (text) {
        return text.length > 5 && text
      })
      var price = firstText(['[class*="price"]', '[class*="Price"]', '[class*="money"]'], function (text) {
        // The visible price is in yuan. Without decimals, a high amount would be taken for fen.
        var amount = (text.replace(/,/g, '').match(/\\d+(\\.\\d+)?/) || [])[0]
        return amount && Number(amount).toFixed(2)
      })
      if (!title || !price) return
      var pictures = Array.from(document.images)
        .map(function (image) { return image.src })
        .filter(function (address) {
          return (address.includes(${JSON.stringify(pictureDomain)}) || address.includes('taobao')) &&
            !/icon|avatar/.test(address)
        })
      postItem('dom', { data: {
        itemDO: {
          title: title, soldPrice: price, minPrice: price, desc: '',
          imageInfos: pictures.slice(0, 5).map(function (address) { return { url: address } }),
          itemId: (location.href.match(/id=(\\d+)/) || [])[1] || ''
        },
        sellerDO: {}
      } })
    }

    // Parts of the site only load their content when they become visible.
    function scroll() {
      scrollTo(0, 200)
      setTimeout(function () { scrollTo(0, 100) }, 200)
      setTimeout(function () { scrollTo(0, 0) }, 400)
    }
    function attempt(work) { return function () { safely(work) } }
    function start() {
      post({ type: 'scriptInjected', success: true })
      setTimeout(attempt(scroll), 1000)
      ;[2000, 4000, 6000, 8000].forEach(function (wait) { setTimeout(attempt(tryPageData), wait) })
      setTimeout(attempt(function () { if (!tryPageData()) tryText() }), 15000)
    }
    whenLoaded(function () {
      // The site may open the item without loading a new page.
      var timer = setInterval(function () {
        if (!isItemPage()) return
        clearInterval(timer)
        start()
      }, 500)
    })`,
  )

/** Script for the purchase request form. Posts the item from the site's own request only. */
export const goofishImport = injectedScript(
  '__goofishImport',
  `
  ${hasNone}
  watch(
    function (address) { return /mtop\\.taobao\\.idle\\.(awesome|pc)\\.detail/.test(address) },
    function (text, address) {
      if (!text) return
      try {
        var answer = JSON.parse(text)
        if (/itemDO"/i.test(text) || hasNone(answer)) post({ type: 'xfishGoodsData', data: answer, url: address })
      } catch (error) {
        post({ type: 'xfishError', error: String(error.message), url: address })
      }
    })`,
)
