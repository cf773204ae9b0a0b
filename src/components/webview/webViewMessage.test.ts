import { parseImageUrl, parseWebViewMessage } from './webViewMessage'

test.each([
  ['the site itself', 'https://m.shop.test/orders', '{"a":1}', { a: 1 }],
  ['its origin alone, as reported by Android', 'https://m.shop.test', '{"a":1}', { a: 1 }],
  ['a third-party frame', 'https://ads.test/', '{"a":1}', undefined],
  ['a frame of another host of the marketplace', 'https://live.shop.test/', '{"a":1}', undefined],
  ['an unknown URL', '', '{"a":1}', undefined],
  ['the site with invalid JSON', 'https://m.shop.test/', '{', undefined],
  ['the site with an array', 'https://m.shop.test/', '[1]', undefined],
  ['the site with null', 'https://m.shop.test/', 'null', undefined],
])('accepts or rejects a message from %s', (_, url, data, expected) =>
  expect(parseWebViewMessage({ url, data }, 'https://m.shop.test/orders?a=1', ['shop.test'])).toEqual(
    expected,
  ),
)

test('ignores messages after the web view has left the marketplace', () =>
  expect(
    parseWebViewMessage({ url: 'https://a.test/', data: '{}' }, 'https://a.test/', ['shop.test']),
  ).toBeUndefined())

test.each([
  ['//img.test/a.png', 'https://img.test/a.png'],
  ['http://img.test/a.png', 'http://img.test/a.png'],
  ['javascript:alert(1)', ''],
  [{ url: 'https://img.test/a.png' }, ''],
  [undefined, ''],
])('converts the image URL %j to %j', (value, expected) => expect(parseImageUrl(value)).toBe(expected))
