import dayjs from 'dayjs'

import { pageFetcher } from '@/components/lists/pageFetcher'
import { mallApi } from '@/services/mallApi'
import type { FansCountSummary, InvitedFan } from '@/services/mallApi/types'

/** Loads a page of invited members. */
export const loadFansPage = pageFetcher<InvitedFan>(mallApi.getFansList, { keyword: '' }, { flat: true })

/** Returns the period for which new fans are counted: the last month until today. */
export const lastMonth = (today = dayjs()) => ({
  invitedDateStart: today.subtract(1, 'month').format('YYYY-MM-DD 00:00:00'),
  invitedDateEnd: today.format('YYYY-MM-DD 23:59:59'),
})

/** Counts the new fans of today, the last seven days and the whole period. The last entry of each list is today. */
export function newFans(summary: FansCountSummary, today = dayjs()) {
  const weekAgo = today.startOf('day').subtract(7, 'day')
  const totals = { today: 0, week: 0, month: 0 }
  for (const days of [summary.sevenDaysInviteByDirectly, summary.sevenDaysInviteByTeam]) {
    days?.forEach((day, index) => {
      const [date, count] = Object.entries(day)[0] ?? ['', 0]
      totals.month += Number(count)
      if (weekAgo.isBefore(dayjs(date))) totals.week += Number(count)
      if (index === days.length - 1) totals.today += Number(count)
    })
  }
  return totals
}
