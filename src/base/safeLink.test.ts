import { isSafeLink } from './safeLink'

test.each([
  ['https://shop.example/a?to=javascript:x', true],
  ['/apph5/pages/mall/CartList', true],
  ['detail?id=1:2', true],
  ['tel:+886123', true],
  ['weixin://open', true],
  ['javascript:alert(1)', false],
  [' JavaScript:alert(1)', false],
  ['java\nscript:alert(1)', false],
  ['\u0001javascript:alert(1)', false],
  ['data:text/html,<script>', false],
  ['vbscript:x', false],
  ['blob:https://shop.example/1', false],
  ['file:///etc/hosts', false],
])('%j is safe: %s', (link, safe) => expect(isSafeLink(link)).toBe(safe))
