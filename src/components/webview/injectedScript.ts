/**
 * Returns a script to be injected into a third-party site. It is a string, since native builds contain byte code
 * without sources. It may be injected several times but runs once for each document; a repeated injection calls
 * `page.again()` if the body has set it. Old web views run it, too: use nothing newer than ES2017. Errors in it are
 * caught.
 *
 * The site can read the whole script: never put data of the member into it.
 *
 * The body can use:
 * - `page`: `window[name]`, for functions that later scripts call;
 * - `post(message)`: sends a record to the app;
 * - `watch(isWanted, onResponse)`: calls `onResponse(text, url, body)` for each response to the site's own requests if
 *   `isWanted(url)`, including JSONP. The site receives them unchanged;
 * - `whenLoaded(callback)`: calls it once the document has loaded;
 * - `readJson(text)`: returns a record, or `undefined`;
 * - `safely(callback)`: returns its result, or `undefined` if it throws.
 */
export const injectedScript = (name: string, body: string) => `(function () {
  if (window.top !== window) return
  if (window.${name}) {
    if (window.${name}.again) window.${name}.again()
    return
  }
  var page = (window.${name} = {})
  function safely(work) {
    try { return work() } catch (error) {}
  }
  function readJson(text) {
    var value = safely(function () { return JSON.parse(text) })
    return value && typeof value === 'object' ? value : undefined
  }
  function post(message) {
    safely(function () { window.ReactNativeWebView.postMessage(JSON.stringify(message)) })
  }
  function whenLoaded(work) {
    if (document.readyState === 'complete') work()
    else window.addEventListener('load', function () { work() }, { once: true })
  }
  function watch(isWanted, hear) {
    var addresses = new WeakMap()
    var prototype = XMLHttpRequest.prototype
    var open = prototype.open
    var send = prototype.send
    prototype.open = function (method, address) {
      addresses.set(this, String(address))
      return open.apply(this, arguments)
    }
    prototype.send = function (body) {
      var request = this
      var address = addresses.get(request) || ''
      if (safely(function () { return isWanted(address) })) {
        request.addEventListener('load', function () {
          safely(function () {
            var isText = request.responseType === '' || request.responseType === 'text'
            hear(isText ? request.responseText : JSON.stringify(request.response), address, body)
          })
        }, { once: true })
      }
      return send.apply(this, arguments)
    }
    function hearCall(address) {
      var name = (/[?&]\\w*callback=([^&]+)/i.exec(address) || [])[1]
      var own = window[name]
      if (typeof own !== 'function' || !isWanted(address)) return
      window[name] = function (answer) {
        window[name] = own
        safely(function () { hear(JSON.stringify(answer), address) })
        return own.apply(this, arguments)
      }
    }
    // The observer is told of a new script before that runs.
    new MutationObserver(function (changes) {
      changes.forEach(function (change) {
        change.addedNodes.forEach(function (node) {
          if (node.nodeName === 'SCRIPT' && node.src) safely(function () { hearCall(node.src) })
        })
      })
    }).observe(document, { childList: true, subtree: true })
    var ownFetch = window.fetch
    if (!ownFetch) return
    window.fetch = function (input, options) {
      var answer = ownFetch.apply(this, arguments)
      safely(function () {
        var address = String((input && input.url) || input)
        if (!isWanted(address)) return
        answer
          .then(function (response) { return response.clone().text() })
          .then(function (text) { hear(text, address, options && options.body) })
          .catch(function () {})
      })
      return answer
    }
  }
  safely(function () {
${body}
  })
})();
true;`
