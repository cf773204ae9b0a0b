import { simplified } from '@/base/chineseScript'
import { marketplaceList, type MarketplaceCode } from '@/config/marketplaceTable'
import type { Id } from '@/services/mainApi/types'

/** The tabs of the marketplaces. `label` is a translation key. */
export const platformTabs = marketplaceList.map(({ code, name, icon }) => ({
  value: code,
  label: name,
  icon,
}))

const marketNames: string[] = marketplaceList.map(({ chineseName }) => chineseName)

/**
 * Returns the index of the marketplace tab to which a request belongs. Older requests have no marketplace code: they
 * belong to `fallback`, the tab in which they are listed.
 */
export function platformIndex(orderSource: Id | undefined, fallback: MarketplaceCode): number {
  const code = !orderSource || marketNames.includes(simplified(orderSource)) ? fallback : orderSource
  return Math.max(
    0,
    platformTabs.findIndex(({ value }) => value === String(code)),
  )
}

export interface StatusTab {
  value: string
  /** Translation key. */
  label: string
  /** Status of the purchase requests in this tab; `undefined` for all. */
  request?: string
  /** Status of the purchase orders in this tab; `undefined` for all. */
  order?: string
  /** Set if the tab has no purchase requests, but only orders or only refunds. */
  only?: 'orders' | 'refunds'
}

export const allStates: StatusTab = { value: '-', label: 'WaitPay.all' }

/** Creates a tab whose `value` is also the status of its purchase requests. */
const tab = (value: string, label: string, order?: string): StatusTab => ({
  value,
  label,
  request: value,
  order,
})

const defaultTabs = [
  allStates,
  tab('0', 'WaitPay.pendingPayment'),
  tab('1', 'WaitPay.paid'),
  tab('2', 'WaitPay.refunded'),
  tab('3', 'common.orderStatus.cancelled'),
]

const tabsByMarketplace: Partial<Record<MarketplaceCode, StatusTab[]>> = {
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

export const statusTabs = (platform: MarketplaceCode) => tabsByMarketplace[platform] ?? defaultTabs

/** Returns the status tab with this value, or "All" if the marketplace has no such tab. */
export const statusTab = (platform: MarketplaceCode, value: string): StatusTab =>
  statusTabs(platform).find((one) => one.value === value) ?? allStates
