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
  function safely(callback) {
    try { return callback() } catch (error) {}
  }
  function readJson(text) {
    var value = safely(function () { return JSON.parse(text) })
    return value && typeof value === 'object' ? value : undefined
  }
  function post(message) {
    safely(function () { window.ReactNativeWebView.postMessage(JSON.stringify(message)) })
  }
  function whenLoaded(callback) {
    if (document.readyState === 'complete') callback()
    else window.addEventListener('load', function () { callback() }, { once: true })
  }
  function watch(isWanted, onResponse) {
    var urls = new WeakMap()
    var prototype = XMLHttpRequest.prototype
    var open = prototype.open
    var send = prototype.send
    prototype.open = function (method, url) {
      urls.set(this, String(url))
      return open.apply(this, arguments)
    }
    prototype.send = function (body) {
      var request = this
      var url = urls.get(request) || ''
      if (safely(function () { return isWanted(url) })) {
        request.addEventListener('load', function () {
          safely(function () {
            var isText = request.responseType === '' || request.responseType === 'text'
            onResponse(isText ? request.responseText : JSON.stringify(request.response), url, body)
          })
        }, { once: true })
      }
      return send.apply(this, arguments)
    }
    function watchCallback(url) {
      var name = (/[?&]\\w*callback=([^&]+)/i.exec(url) || [])[1]
      var original = window[name]
      if (typeof original !== 'function' || !isWanted(url)) return
      window[name] = function (data) {
        window[name] = original
        safely(function () { onResponse(JSON.stringify(data), url) })
        return original.apply(this, arguments)
      }
    }
    // The observer is called before a new script runs.
    new MutationObserver(function (changes) {
      changes.forEach(function (change) {
        change.addedNodes.forEach(function (node) {
          if (node.nodeName === 'SCRIPT' && node.src) safely(function () { watchCallback(node.src) })
        })
      })
    }).observe(document, { childList: true, subtree: true })
    var originalFetch = window.fetch
    if (!originalFetch) return
    window.fetch = function (input, options) {
      var result = originalFetch.apply(this, arguments)
      safely(function () {
        var url = String((input && input.url) || input)
        if (!isWanted(url)) return
        result
          .then(function (response) { return response.clone().text() })
          .then(function (text) { onResponse(text, url, options && options.body) })
          .catch(function () {})
      })
      return result
    }
  }
  safely(function () {
${body}
  })
})();
true;`
