import { decode1688GoodsLinkToId, decodeTbGoodsLinkToId, isOnDomain, extractLink } from './links'

test.each([
  ['https://item.taobao.com/item.htm?id=678&spm=a1', '678'],
  ['https://detail.tmall.com/item.htm?ali_trackid=2_1&id=678', '678'],
  ['看看这个 https://item.taobao.com/item.htm?itemid=55', '55'],
  ['https://m.taobao.com/page?id=5&itemId=678&from=https%3A%2F%2Fm.taobao.com%2F%3FitemId%3D9', '678'],
  ['https://a.m.taobao.com/i678.htm?userid=5', '678'],
  ['https://login.taobao.com/?trackid=5&to=https%3A%2F%2Fitem.taobao.com%2Fitem.htm%3Fid%3D678', '678'],
  ['https://shop.example/?id=55 https://item.taobao.com/item.htm?pic=https%3A%2F%2Fa.example&id=678', '678'],
  ['https://shop.example/?id=55 淘宝 https://m.taobao.com/short', ''],
  ['https://m.tb.cn/h.5abc', ''],
  ['https://item.TAOBAO.com/item.htm?id=678', ''],
  ['https://shop.example/?id=678', ''],
  [undefined, ''],
])('the Taobao item id in %p is %p', async (link, id) => expect(await decodeTbGoodsLinkToId(link)).toBe(id))

test.each([
  ['https://detail.1688.com/offer/6123.html?spm=a', '6123'],
  ['https://m.example/offer/6123.html', '6123'],
  ['https://detail.m.1688.com/page/index.html?userId=5&offerId=6123', '6123'],
  ['https://detail.1688.com/offer/abc.html', ''],
  [null, ''],
])('the 1688 offer id in %p is %p', async (link, id) => expect(await decode1688GoodsLinkToId(link)).toBe(id))

test.each([
  ['https://taobao.com', true],
  ['HTTPS://Item.Taobao.com:443/item.htm?id=1', true],
  ['https://member:word@m.taobao.com/', true],
  ['https://taobao.com.evil.example/', false],
  ['https://nottaobao.com/', false],
  ['https://taobao.com:x@evil.example', false],
  ['https://evil.example/?x=@taobao.com', false],
  ['https://evil.example\\@taobao.com/', false],
  ['https://evil.example#@taobao.com/', false],
  ['taobao://taobao.com/', false],
  ['', false],
])('%p belongs to taobao.com: %p', (url, expected) => expect(isOnDomain(url, ['taobao.com'])).toBe(expected))

test.each([
  ['84 山野发布了一篇笔记 http://xhslink.com/a/Xy1，复制本条信息，打开App查看！', 'http://xhslink.com/a/Xy1'],
  ['看看https://www.xhslink.com/goods?id=1&x=2这个包', 'https://www.xhslink.com/goods?id=1&x=2'],
  ['「包」(https://xhslink.com/a/1)」', 'https://xhslink.com/a/1'],
  ['https://evil.example/xhslink.com then https://xhslink.com/b.', 'https://xhslink.com/b'],
  [' xhslink.com/a/1 ', 'https://xhslink.com/a/1'],
  ['https://evil.example/?xhslink.com', ''],
  ['xhslink', ''],
])('the link to xhslink.com in %p is %p', (text, link) =>
  expect(extractLink(text, ['xhslink.com'])).toBe(link),
)
