import { simplified } from '@/base/chineseScript'
import { marketplaceList, type MarketplaceCode } from '@/config/marketplaceTable'

/** The marketplaces over the list; `label` is a key. */
export const platformTabs = marketplaceList.map(({ code, name, icon }) => ({
  value: code,
  label: name,
  icon,
}))

const marketNames: string[] = marketplaceList.map(({ chineseName }) => chineseName)

/** The place of a request's marketplace among the tabs. Older requests name it, or nothing: they stand where they are listed. */
export function platformIndex(orderSource: string | undefined, listed: MarketplaceCode): number {
  const code = !orderSource || marketNames.includes(simplified(orderSource)) ? listed : orderSource
  return Math.max(
    0,
    platformTabs.findIndex(({ value }) => value === String(code)),
  )
}

export interface StatusTab {
  value: string
  /** Key of its name. */
  label: string
  /** The state of the purchase requests that stand under it; without it those of every state. */
  request?: string
  /** The state of the purchase orders, in the same way. */
  order?: string
  /** It holds nothing but purchase orders, or nothing but refunds. */
  only?: 'orders' | 'refunds'
}

export const allStates: StatusTab = { value: '-', label: 'WaitPay.all' }

/** The value of most tabs is the state of the requests under it. */
const tab = (value: string, label: string, order?: string): StatusTab => ({
  value,
  label,
  request: value,
  order,
})

const usual = [
  allStates,
  tab('0', 'WaitPay.pendingPayment'),
  tab('1', 'WaitPay.paid'),
  tab('2', 'WaitPay.refunded'),
  tab('3', 'common.orderStatus.cancelled'),
]

const special: Partial<Record<MarketplaceCode, StatusTab[]>> = {
  1: [
    allStates,
    tab('0', 'WaitPay.pendingPayment', '0'),
    tab('1', 'WaitPay.paid', '1'),
    { value: 'shipped', label: 'common.shipped', order: '2', only: 'orders' },
    tab('2', 'WaitPay.refunded', '4'),
    tab('3', 'common.orderStatus.cancelled', '4'),
    { value: 'refunds', label: 'message.afterSales', only: 'refunds' },
  ],
  4: [
    allStates,
    tab('0', 'WaitPay.pendingPayment', '0'),
    tab('1', 'common.pendingShipment', '1'),
    tab('2', 'common.shipped', '2'),
    tab('3', 'common.prompt.completed', '3'),
    tab('4', 'message.afterSales', '4'),
  ],
}

export const statusTabs = (platform: MarketplaceCode) => special[platform] ?? usual

/** The tab of that value; "All" where the marketplace has none. */
export const statusTab = (platform: MarketplaceCode, value: string): StatusTab =>
  statusTabs(platform).find((one) => one.value === value) ?? allStates
