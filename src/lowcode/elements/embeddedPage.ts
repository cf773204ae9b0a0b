import type { BindData } from '../pageDesign'

/** "{{key}}" stands for a value of the page's data; one without a value stays as it is. */
const placeholder = /\{\{\s*(.+?)\s*\}\}/g

const isThere = (value: unknown) => value !== null && value !== undefined

const asText = (value: unknown) => (typeof value === 'object' ? JSON.stringify(value) : String(value))

/** The address of a page with the values that the shop has put into it. */
export const pageAddress = (url: string, bindData: BindData): string =>
  Object.keys(bindData).reduce(
    (address, key) =>
      address.replace(placeholder, (whole, name) =>
        name === key && isThere(bindData[key]) ? asText(bindData[key]) : whole,
      ),
    url,
  )

const escaped = (character: string) => `\\u${character.charCodeAt(0).toString(16).padStart(4, '0')}`

/** A value as it stands in a script: whatever a text holds, it cannot end its literal. */
function scriptLiteral(value: unknown): string {
  if (typeof value === 'string') {
    return `'${value.replace(/[\\'"\u0000-\u001f\u007f-\u009f\u2028\u2029]/g, escaped)}'`
  }
  return JSON.stringify(value).replace(/[\u2028\u2029]/g, escaped)
}

/** Tells the page that it stands in the app, and lets it look like a part of it. */
const prelude = (platform: string) => `(function () {
  window.isAppWebView = true;
  window.appWebViewPlatform = '${platform}';
  window.appWebViewSource = 'WebViewItem';
  if (!window.ReactNativeWebView) {
    window.ReactNativeWebView = { postMessage: function (message) { console.log(message); } };
  }
  var style = document.createElement('style');
  style.textContent = 'body { margin: 0 } body, * { -webkit-overflow-scrolling: touch; scrollbar-width: none }' +
    ' ::-webkit-scrollbar { display: none }';
  document.head.appendChild(style);
  window.dispatchEvent(new Event('resize'));
})();`

const originOf = (address: string) => /^https?:\/\/[^/?#]+/i.exec(address)?.[0].toLowerCase() ?? ''

/**
 * What runs in the page after each load. A link may have led on to a foreign site: there the member's values stay
 * out of it.
 */
export function pageScript(ownScript = '', bindData: BindData, platform: string, address: string): string {
  const filled = ownScript.replace(placeholder, (whole, key) =>
    Object.hasOwn(bindData, key) && isThere(bindData[key]) ? scriptLiteral(bindData[key]) : whole,
  )
  const own =
    filled === ownScript
      ? filled
      : `if (location.origin === ${scriptLiteral(originOf(address))}) {\n${filled}\n}`
  // Phones want a script to end in a plain value.
  return `${prelude(platform)}\n${own}\ntrue;`
}

function matches(pattern: string, url: string): boolean {
  try {
    return new RegExp(pattern).test(url)
  } catch {
    return false
  }
}

/** Whether the page may go to an address: the first rule that knows it decides. */
export function mayOpen(url: string, rules: unknown): boolean {
  if (!Array.isArray(rules)) return true
  for (const rule of rules) {
    if (typeof rule === 'string') {
      if (rule && url.includes(rule)) return false
    } else if (rule?.pattern && matches(rule.pattern, url)) return rule.action === 'allow'
  }
  return true
}

export const pageUserAgent = (userAgent?: string) =>
  !userAgent || userAgent.includes('AppWebView') ? userAgent : `${userAgent} AppWebView/1.0`
