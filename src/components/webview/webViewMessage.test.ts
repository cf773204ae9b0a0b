import { parseImageUrl, parseWebViewMessage } from './webViewMessage'

test.each([
  ['the page itself', 'https://m.shop.test/orders', '{"a":1}', { a: 1 }],
  ['its origin alone, as Android names it', 'https://m.shop.test', '{"a":1}', { a: 1 }],
  ['a frame from elsewhere', 'https://ads.test/', '{"a":1}', undefined],
  ['a frame of another host of the marketplace', 'https://live.shop.test/', '{"a":1}', undefined],
  ['no address', '', '{"a":1}', undefined],
  ['text that is no JSON', 'https://m.shop.test/', '{', undefined],
  ['JSON that is no record', 'https://m.shop.test/', '[1]', undefined],
  ['nothing', 'https://m.shop.test/', 'null', undefined],
])('a message from %s', (_, url, data, expected) =>
  expect(parseWebViewMessage({ url, data }, 'https://m.shop.test/orders?a=1', ['shop.test'])).toEqual(
    expected,
  ),
)

test('a page that has left the marketplace is heard no more', () =>
  expect(
    parseWebViewMessage({ url: 'https://a.test/', data: '{}' }, 'https://a.test/', ['shop.test']),
  ).toBeUndefined())

test.each([
  ['//img.test/a.png', 'https://img.test/a.png'],
  ['http://img.test/a.png', 'http://img.test/a.png'],
  ['javascript:alert(1)', ''],
  [{ url: 'https://img.test/a.png' }, ''],
  [undefined, ''],
])('picture %j is shown from %j', (value, expected) => expect(parseImageUrl(value)).toBe(expected))
