/*
 * Describes Xiaohongshu as an `ItemMarket`, so that code written for that type can handle its
 * items without knowing the site. `findLink` takes the link from the pasted text, `script` runs in
 * the opened page and posts messages, and `parseMessage` turns those into fields. `price` and
 * `summary` then work on the fields, including any edits to them. The reading rules are in
 * xhsRules, and the page script is in xhsItem.
 */
import { parseAmount } from '@/base/decimal'
import { extractLink } from '@/base/links'
import { marketplaces } from '@/config/site'
import { $t } from '@/i18n/language'
import { showToast } from '@/utils/messages'

import type { ItemMarket } from './itemMarket'
import { summaryOf } from './itemRules'
import { xhsItem } from './scripts/xhsItem'
import { fieldsOfXhsSku, parseXhsMessage } from './xhsRules'

const { site, domains } = marketplaces.xhs

export const xhsMarket: ItemMarket = {
  orderSource: '5',
  domains,
  script: xhsItem(site),
  userAgent:
    'Mozilla/5.0 (iPhone; CPU iPhone OS 14_0 like Mac OS X) AppleWebKit/605.1.15 (KHTML, like Gecko) Mobile/15E148 MicroMessenger/8.0.0',
  parseMessage: parseXhsMessage,
  // Uses the same `domains` that the object exposes, so the link search and other users of the
  // list agree on the hosts.
  findLink: (text) => extractLink(text, domains),
  showTimeout: () => showToast($t('xhs.noData')),
  fieldsOfSku: fieldsOfXhsSku,
  // The deal price wins if it parses to an amount: with price '199' and deal price '159' the
  // result is '159'. With an empty deal price it is '199'.
  price: ({ price, dealPrice }) => (parseAmount(dealPrice) ? dealPrice : price),
  summary: ({ name, price, dealPrice, skuText, couponInfo, shopName }) =>
    summaryOf([
      ['商品名称', name],
      ['价格', price, '元'],
      ['券后价', dealPrice, '元'],
      ['规格', skuText],
      ['优惠', couponInfo],
      ['店铺', shopName],
    ]),
  rows: [
    { name: 'name', label: 'xhs.productName', placeholder: 'xhs.pleaseInputProductName', kind: 'long' },
    {
      name: 'price',
      label: 'xhs.originalPrice',
      placeholder: 'xhs.pleaseInputOriginalPrice',
      kind: 'amount',
    },
    { name: 'dealPrice', label: 'xhs.dealPrice', placeholder: 'xhs.pleaseInputDealPrice', kind: 'amount' },
    { name: 'couponInfo', label: 'xhs.couponInfo', placeholder: 'xhs.pleaseInputCouponInfo' },
    { name: 'skuText', label: 'xhs.skuInfo', placeholder: 'xhs.pleaseInputSkuInfo' },
    { name: 'shopName', label: 'xhs.shopName', placeholder: 'xhs.pleaseInputShopName' },
    {
      name: 'description',
      label: 'xhs.productDesc',
      placeholder: 'xhs.pleaseInputProductDesc',
      kind: 'long',
    },
  ],
  texts: {
    title: 'xhs.productParse',
    link: 'xhs.linkRecognize',
    linkPlaceholder: 'xhs.pasteXhsProductLink',
    noLink: 'xhs.pleaseInputOrPasteLink',
    wrongLink: 'xhs.pleaseInputCorrectLink',
    recognise: 'xhs.recognize',
    started: 'xhs.startRecognizing',
    recognising: 'xhs.recognizing',
    steps: ['xhs.step1', 'xhs.step2', 'xhs.step3'],
    loadFailed: '加载失败',
    skus: 'xhs.selectSku',
    soldOut: 'xhs.soldOut',
  },
}
