/*
 * Tests how an embedded site gets its URL, script and user agent, and which links it may open. The
 * scripts are really run, in a separate context with a stub page.
 */
import { runInNewContext } from 'node:vm'

import { canOpen, fillUrl, pageScript, pageUserAgent } from './embeddedPage'

const bindData = {
  initPageKey: 'index',
  user: { id: 7 },
  nothing: null,
  'a.b': 'dotted',
  nested: '{{ user }}',
}

test("the URL of an embedded site gets the values that exist in the page's data", () => {
  // Names are compared with whole keys: `a.b` is a key, but `user.id` is not looked up as a path.
  // Null and the inherited `toString` leave their placeholders.
  const url = 'https://shop.test/{{ initPageKey }}?a={{a.b}}&b={{user.id}}&c={{nothing}}&d={{toString}}'
  expect(fillUrl(url, bindData)).toBe(
    'https://shop.test/index?a=dotted&b={{user.id}}&c={{nothing}}&d={{toString}}',
  )
})

test("the script of an embedded site gets values unchanged, and they can't run as code", () => {
  // Includes quotes, line breaks, a replacement pattern and a placeholder, none of which may be
  // interpreted.
  const nasty = '\'"; alert(1) //\\\n\r\u2028\u2029\u0007</script> $& {{user}}'
  const run = (customScript: string, data: object, origin = 'https://shop.test') => {
    const page = { dispatchEvent() {}, heard: undefined as unknown }
    const head = { appendChild() {} }
    // The capital letter checks that the origin is lowercased before it is compared with
    // `location.origin`.
    const script = pageScript(customScript, data, 'ios', 'https://Shop.test/page?a=1')
    const document = { head, createElement: () => ({}) }
    runInNewContext(script, { window: page, document, location: { origin }, Event: class {} })
    return page
  }
  // The closing comment would swallow the brace of the origin check if no line break followed the
  // script.
  expect(
    run('window.heard = [{{ text }}, {{user}}, {{yes}}] // the end', {
      text: nasty,
      user: { id: 7 },
      yes: true,
    }),
  ).toMatchObject({
    heard: [nasty, { id: 7 }, true],
    isAppWebView: true,
    appWebViewPlatform: 'ios',
    appWebViewSource: 'WebViewItem',
  })
  // If a link has led to another origin, the script gets no values.
  const otherOrigin = 'https://elsewhere.test'
  expect(run('window.heard = {{user}}', { user: 7 }, otherOrigin).heard).toBeUndefined()
  // A script without inserted values has no origin check, so it runs here too.
  expect(run('window.heard = 1', {}, otherOrigin).heard).toBe(1)
})

// The first matching rule decides, so swapping the two rules changes the result. Invalid patterns
// and entries of other types are skipped, and rules that aren't a list allow everything.
test.each([
  ['https://a.test/pay', ['/pay', { pattern: 'a\\.test', action: 'allow' }], false],
  ['https://a.test/pay', [{ pattern: 'a\\.test', action: 'allow' }, '/pay'], true],
  ['https://a.test/pay', [{ pattern: '^tel:' }, null, 5, { pattern: '(' }, ''], true],
  ['tel:1', [{ pattern: '(' }, { pattern: '^tel:', action: 'block' }], false],
  ['https://a.test/pay', 'pay', true],
])('%s with the rules %j may be opened: %s', (url, rules, allowed) =>
  expect(canOpen(url, rules)).toBe(allowed),
)

test('the app is added to the user agent only once', () => {
  expect([undefined, 'Shop', 'Shop AppWebView/2'].map(pageUserAgent)).toEqual([
    undefined,
    'Shop AppWebView/1.0',
    'Shop AppWebView/2',
  ])
})
