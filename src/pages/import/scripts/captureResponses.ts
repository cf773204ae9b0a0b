import { injectedScript } from '@/components/webview/injectedScript'

interface ResponseFilter {
  /** Matches the text of the responses that the script posts to the app. */
  words: RegExp
  /** Matches the known URLs from which the site loads orders, parcels or cart lines. */
  queries: RegExp
}

const responseTimeoutMs = 3000

/**
 * Script that posts responses to the site's own requests if their text matches `words`. `page.more` scrolls every
 * scrollable element, so that the site loads more.
 */
const captureResponses = ({ words, queries }: ResponseFilter) =>
  injectedScript(
    '__orders',
    `
    var words = new RegExp(${JSON.stringify(words.source)}, 'i')
    var queries = new RegExp(${JSON.stringify(queries.source)}, 'i')
    var captured = {}
    var answers = []
    var timer
    // Requests in flight. Failed ones stay counted: the list may be incomplete then.
    var pending = 0

    watch(
      function (address) {
        if (queries.test(address)) pending++
        return true
      },
      function (text, address) {
        if (queries.test(address)) pending--
        captured[new URL(address, location.href).href] = true
        if (!words.test(text)) return
        // JSONP loaded by fetch contains the function call: remove it.
        var answer = text.replace(/^\\s*\\w+\\(|\\)[\\s;]*$/g, '')
        answers.push(answer)
        post({ answers: [answer] })
      }
    )
    // Some devices inject this script late: repeat the requests that it missed.
    whenLoaded(function () {
      setTimeout(function () {
        performance.getEntriesByType('resource').forEach(function (entry) {
          if (queries.test(entry.name) && !captured[entry.name]) fetch(entry.name, { credentials: 'include' })
        })
      }, 500)
    })

    page.again = function () {
      if (answers.length) post({ answers: answers })
    }
    function scroll(pagesLeft) {
      Array.from(document.querySelectorAll('*')).forEach(function (box) {
        if (box.clientHeight > 200) box.scrollTop = box.scrollHeight - (1 + pagesLeft) * box.clientHeight
      })
    }
    page.more = function () {
      var known = answers.length
      // A list only loads more when it reaches its end, so first scroll away from it.
      scroll(1)
      setTimeout(scroll, 200, 0)
      clearTimeout(timer)
      timer = setTimeout(function () {
        if (answers.length === known && !pending) post({ isFinish: true })
      }, ${responseTimeoutMs})
    }`,
  )

export const captureCart = captureResponses({ words: /item_?id|query\.bag/, queries: /trade\.query\.bag/ })
export const captureOrders = captureResponses({ words: /order|trade/, queries: /order\.query/ })
export const captureParcels = captureResponses({
  words: /"(mailNo|waybillNo|trackingNumber|expressNo)":\s*"?\w/,
  queries: /logistics\.query/,
})
