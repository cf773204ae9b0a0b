import type { BindData } from '../pageDesign'

/** "{{key}}" is replaced by a value of the page's data. If there is no such value, the placeholder stays. */
const placeholder = /\{\{\s*(.+?)\s*\}\}/g

const hasValue = (value: unknown) => value !== null && value !== undefined

const asText = (value: unknown) => (typeof value === 'object' ? JSON.stringify(value) : String(value))

/** Inserts values of the page's data into the URL of an embedded site. */
export const fillUrl = (url: string, bindData: BindData): string =>
  Object.keys(bindData).reduce(
    (filledUrl, key) =>
      filledUrl.replace(placeholder, (match, name) =>
        name === key && hasValue(bindData[key]) ? asText(bindData[key]) : match,
      ),
    url,
  )

const escaped = (character: string) => `\\u${character.charCodeAt(0).toString(16).padStart(4, '0')}`

/** A value as JavaScript source. Strings are escaped, so that no character can end the literal. */
function scriptLiteral(value: unknown): string {
  if (typeof value === 'string') {
    return `'${value.replace(/[\\'"\u0000-\u001f\u007f-\u009f\u2028\u2029]/g, escaped)}'`
  }
  return JSON.stringify(value).replace(/[\u2028\u2029]/g, escaped)
}

/** Script that informs the site that it is embedded in the app, and removes its margin and scroll bars. */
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

const originOf = (url: string) => /^https?:\/\/[^/?#]+/i.exec(url)?.[0].toLowerCase() ?? ''

/**
 * Returns the script that runs after each load. A script with values of the page's data only runs on the site's own
 * origin, since a link may have led to another one.
 */
export function pageScript(customScript = '', bindData: BindData, platform: string, siteUrl: string): string {
  const filled = customScript.replace(placeholder, (match, key) =>
    Object.hasOwn(bindData, key) && hasValue(bindData[key]) ? scriptLiteral(bindData[key]) : match,
  )
  const script =
    filled === customScript
      ? filled
      : `if (location.origin === ${scriptLiteral(originOf(siteUrl))}) {\n${filled}\n}`
  // Native web views need a script that ends with a plain value.
  return `${prelude(platform)}\n${script}\ntrue;`
}

function matches(pattern: string, url: string): boolean {
  try {
    return new RegExp(pattern).test(url)
  } catch {
    return false
  }
}

/** Whether the embedded site may open a URL. The first matching rule decides. */
export function canOpen(url: string, rules: unknown): boolean {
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
