/*
 * Configures the shared item request screen for Goofish. `createItemRequest` calls the functions
 * to find the link, parse messages, apply an option and build the submitted texts, while the
 * screen draws its fields and labels from `rows` and `texts`. Parsing itself is left to
 * `goofishRules`.
 */
import { isOnDomain, extractLink } from '@/base/links'
import { marketplaces, shortLinkDomains } from '@/config/site'
import { showAlert } from '@/utils/messages'

import { fieldsOfGoofishSku, parseGoofishMessage } from './goofishRules'
import type { ItemMarket } from './itemMarket'
import { summaryOf } from './itemRules'
import { goofishItem } from './scripts/goofishItem'

const { domains, site } = marketplaces.goofish

const shortLinkAdvice = `短链接识别超时\n\n建议：\n1. 在闲鱼App中打开商品\n2. 点击分享按钮\n3. 复制完整链接（${site}开头）\n4. 返回本页面粘贴识别`
const timeOutAdvice =
  '识别超时\n\n可能原因：\n1. 网络连接不稳定\n2. 链接已失效\n3. 商品已下架\n\n请检查网络后重试'

export const goofishMarket: ItemMarket = {
  orderSource: '6',
  domains,
  script: goofishItem(marketplaces.goofish),
  userAgent:
    'Mozilla/5.0 (iPhone; CPU iPhone OS 14_0 like Mac OS X) AppleWebKit/605.1.15 (KHTML, like Gecko) Mobile/15E148',
  parseMessage: parseGoofishMessage,
  findLink: (text) => extractLink(text, [...shortLinkDomains, ...domains]),
  // Short links get advice of their own: copy the full link from the app. For other links the
  // alert names the network, an expired link or a removed item as possible causes.
  showTimeout: (link) =>
    showAlert('识别超时', isOnDomain(link, shortLinkDomains) ? shortLinkAdvice : timeOutAdvice, [
      { text: '知道了' },
    ]),
  fieldsOfSku: fieldsOfGoofishSku,
  // Submits the price field as the member left it.
  price: ({ price }) => price,
  // Empty fields leave no line, and a price of 216 becomes `价格：216元`. The description is missing
  // here because it is submitted separately as the remark.
  summary: ({ name, price, skuText, shopName }) =>
    summaryOf([
      ['商品名称', name],
      ['价格', price, '元'],
      ['规格', skuText],
      ['卖家', shopName],
    ]),
  rows: [
    { name: 'name', label: '商品名称', placeholder: '请输入商品名称', kind: 'long' },
    { name: 'price', label: '价格（元）', placeholder: '请输入价格', kind: 'amount' },
    { name: 'skuText', label: '规格信息', placeholder: '请输入规格信息' },
    { name: 'shopName', label: '卖家名称', placeholder: '请输入卖家名称' },
    { name: 'description', label: '商品描述', placeholder: '请输入商品描述', kind: 'long' },
  ],
  texts: {
    title: '闲鱼商品解析',
    link: '链接识别',
    linkPlaceholder: '粘贴闲鱼商品链接或分享文本',
    noLink: '请输入或粘贴闲鱼商品链接',
    wrongLink: '请输入正确的闲鱼商品链接',
    recognise: '识别',
    started: '开始识别商品信息...',
    recognising: '正在识别商品信息...',
    steps: ['打开闲鱼商品详情页', '点击分享复制链接或分享文本', '粘贴到上方输入框并点击识别（支持带文本）'],
    loadFailed: 'common.loadError',
    skus: '选择规格',
    soldOut: '售罄',
  },
}
