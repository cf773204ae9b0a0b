import { marketplaceTable } from '@/config/marketplaceTable'
import { $t } from '@/i18n/language'

export interface OrderFilter {
  /** "": all orders. "1": the member's own. "2": orders of their fans. */
  orderCategory: '' | '1' | '2'
  /** "": all marketplaces. "1": Taobao. "2": JD. "3": PDD. */
  orderSource: '' | '1' | '2' | '3'
}

export const noFilter: OrderFilter = { orderCategory: '', orderSource: '' }

export const settlementTabs = [
  { key: 'order.filter.all', value: '' },
  { key: 'order.toBeSettled', value: '21' },
  { key: 'order.settled', value: '22' },
  { key: 'order.expired', value: '28' },
]

/** Returns the value of the tab at an index. Defaults to all orders. */
export const tabOfIndex = (index: unknown) =>
  /^[0-3]$/.test(String(index)) ? settlementTabs[Number(index)].value : ''

export const users = [
  { key: 'order.filter.all', value: '' },
  { key: 'order.filter.me', value: '1' },
  { key: 'order.filter.fans', value: '2' },
] as const

const { taobao, jd, pdd } = marketplaceTable
export const sources = [taobao, jd, pdd]

/** Describes the active filters. Empty string if there are none. */
export function filterNotice(search: string, { orderCategory, orderSource }: OrderFilter): string {
  const user = orderCategory && users.find(({ value }) => value === orderCategory)
  const source = sources.find(({ code }) => code === orderSource)
  return [
    search && `${$t('order.orderNo')}:${search}`,
    user && `${$t('order.orderUser')}:${$t(user.key)}`,
    source && `${$t('waitForPredictionOrderComp.source')}:${$t(source.name)}`,
  ]
    .filter(Boolean)
    .join(',')
}
