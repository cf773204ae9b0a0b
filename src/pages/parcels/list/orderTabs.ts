import dayjs from 'dayjs'

import type { OrderStatistics } from '@/services/mainApi/types'

/** Date tabs of the order list. `figure` is the field that contains the number of orders in a tab. */
export const orderTabs = [
  { value: 'all', key: 'text.all', figure: 'totalOrders' },
  { value: 'today', key: 'text.today', figure: 'todayOrders' },
  { value: 'yesterday', key: 'text.yesterday', figure: 'yesterdayOrders' },
  { value: 'month', key: 'text.month', figure: 'last30DaysOrders' },
] as const satisfies { value: string; key: string; figure: keyof OrderStatistics }[]
export type OrderTab = (typeof orderTabs)[number]['value']

/**
 * Returns the period of a tab in the member's local time. Orders have the shop's local time, in which the next day may
 * have begun: periods that last until now therefore end a day later.
 */
export function getTimeRange(
  tab: OrderTab,
  now = dayjs(),
): { createTimeBegin?: string; createTimeEnd?: string } {
  if (tab === 'all') return {}
  const first = { today: now, yesterday: now.subtract(1, 'day'), month: now.startOf('month') }[tab]
  const last = tab === 'yesterday' ? first : now.add(1, 'day')
  return {
    createTimeBegin: `${first.format('YYYY-MM-DD')} 00:00:00`,
    createTimeEnd: `${last.format('YYYY-MM-DD')} 23:59:59`,
  }
}
