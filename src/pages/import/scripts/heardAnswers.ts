import { injectedScript } from '@/components/webview/injectedScript'

interface Sought {
  /** Matches the responses to post. */
  words: RegExp
  /** Matches the URLs of the requests that load them, as far as known. */
  queries: RegExp
}

const longestAnswer = 3000

/**
 * Script that posts responses to the site's own requests if their text matches `words`. `page.more` scrolls every
 * scrollable element, so that the site loads more.
 */
const heardAnswers = ({ words, queries }: Sought) =>
  injectedScript(
    '__orders',
    `
    var words = new RegExp(${JSON.stringify(words.source)}, 'i')
    var queries = new RegExp(${JSON.stringify(queries.source)}, 'i')
    var heard = {}
    var answers = []
    var timer
    // Requests in flight. One that failed counts for ever: the list is not known to be complete.
    var pending = 0

    watch(
      function (address) {
        if (queries.test(address)) pending++
        return true
      },
      function (text, address) {
        if (queries.test(address)) pending--
        heard[new URL(address, location.href).href] = true
        if (!words.test(text)) return
        // Asked for anew, a script comes as it is written.
        var answer = text.replace(/^\\s*\\w+\\(|\\)[\\s;]*$/g, '')
        answers.push(answer)
        post({ answers: [answer] })
      }
    )
    // Some phones let a script in only when the page has asked for the first of them.
    whenLoaded(function () {
      setTimeout(function () {
        performance.getEntriesByType('resource').forEach(function (entry) {
          if (queries.test(entry.name) && !heard[entry.name]) fetch(entry.name, { credentials: 'include' })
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
      // A list that stands at its end already must come there anew.
      scroll(1)
      setTimeout(scroll, 200, 0)
      clearTimeout(timer)
      timer = setTimeout(function () {
        if (answers.length === known && !pending) post({ isFinish: true })
      }, ${longestAnswer})
    }`,
  )

export const heardCart = heardAnswers({ words: /item_?id|query\.bag/, queries: /trade\.query\.bag/ })
export const heardOrders = heardAnswers({ words: /order|trade/, queries: /order\.query/ })
export const heardParcels = heardAnswers({
  words: /"(mailNo|waybillNo|trackingNumber|expressNo)":\s*"?\w/,
  queries: /logistics\.query/,
})
