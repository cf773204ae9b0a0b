import { normalizeHtmlImages } from './htmlImages'

interface BlockPage {
  id: string
  /**
   * Allows the document's own script. Without a nonce no script runs, and the component around the frame measures the
   * content.
   */
  nonce?: string
  html: string
  /** CSS that only applies to the HTML block. */
  css: string
  width: number
}

/** Script of the native document. No other script may run there. */
const pageScript = `
var block = document.getElementById(id)
var draft = document.createElement('template')
draft.innerHTML = content
draft.content.querySelectorAll('script,meta,base,link,iframe,object,embed').forEach(function (element) {
  element.remove()
})
block.appendChild(draft.content)

function post(message) {
  window.ReactNativeWebView.postMessage(JSON.stringify(message))
}
function report() {
  post({ type: 'height', height: block.scrollHeight })
}

var waiting = 1
function settle() {
  waiting -= 1
  if (!waiting) report()
}
document.querySelectorAll('img').forEach(function (image) {
  if (image.complete) return
  waiting += 1
  image.addEventListener('load', settle)
  image.addEventListener('error', settle)
})
settle()
window.addEventListener('resize', report)
setTimeout(report, 100)

document.addEventListener('click', function (event) {
  var link = event.target.closest('a, area')
  if (!link) return
  event.preventDefault()
  post({ type: 'link-click', url: typeof link.href === 'string' ? link.href : '' })
})
`

/** Content security policy: allows images, media and styles, but no scripts, frames and forms of the HTML. */
const policy = (nonce?: string) =>
  [
    "default-src 'none'",
    ...(nonce ? [`script-src 'nonce-${nonce}'`] : []),
    "style-src 'unsafe-inline'",
    'img-src http: https: data: blob:',
    'media-src http: https: data: blob:',
    'font-src http: https: data:',
    "base-uri 'none'",
    "form-action 'none'",
  ].join('; ')

/** Converts a text to a JavaScript string. Escapes "<", since "</script>" in the text would end the script element. */
const literal = (text: string) => JSON.stringify(text).replace(/</g, '\\u003c')

const scriptOf = (id: string, content: string, nonce: string) => `
<script nonce="${nonce}">
(function (id, content) {${pageScript}})(${literal(id)}, ${literal(content)})
</script>`

/** Returns a document that shows third-party HTML. With a `nonce`, it reports its height and clicks on its links. */
export function blockPage({ id, nonce, html, css, width }: BlockPage): string {
  const content = (css && `<style>${css}</style>`) + normalizeHtmlImages(html)
  return `<!DOCTYPE html>
<html>
<head>
<meta charset="utf-8">
<meta name="viewport" content="width=device-width, initial-scale=1.0, maximum-scale=1.0, user-scalable=no">
<meta name="color-scheme" content="only light">
<meta name="referrer" content="no-referrer">
<meta http-equiv="Content-Security-Policy" content="${policy(nonce)}">
<style>
* { box-sizing: border-box; }
body { margin: 0; padding: 0; background: transparent; }
img {
  max-width: ${width}px !important; height: auto !important; display: block !important; margin: 0 !important;
}
table { max-width: ${width}px !important; }
#${id} { width: 100%; background: transparent; }
</style>
</head>
<body>
${nonce ? `<div id="${id}"></div>${scriptOf(id, content, nonce)}` : `<div id="${id}">${content}</div>`}
</body>
</html>`
}
