import dayjs from 'dayjs'

import { localTime } from '@/base/localTime'
import { $t } from '@/i18n/language'
import type { BrowseRecord } from '@/services/mallApi/types'

export type FootprintRow = { day: string } | { visit: BrowseRecord }

/** Month and day, by which the list is grouped; "--" if the time is unknown. */
const dayOf = (time: dayjs.ConfigType) => localTime(time, 'MM月DD日') || '--'

const momentOf = ({ lastVisitTime }: BrowseRecord) => dayjs(lastVisitTime ?? null).valueOf() || 0

/** Groups visits by day, the latest day first and visits without a time last. */
export function footprintRows(visits: BrowseRecord[]): FootprintRow[] {
  const days = new Map<string, BrowseRecord[]>()
  for (const visit of visits) {
    const day = dayOf(visit.lastVisitTime)
    days.set(day, [...(days.get(day) ?? []), visit])
  }
  return [...days]
    .sort(([, [one]], [, [other]]) => momentOf(other) - momentOf(one))
    .flatMap(([day, visitsOfDay]) => [{ day }, ...visitsOfDay.map((visit) => ({ visit }))])
}

export function dayLabel(day: string): string {
  if (day === dayOf(dayjs())) return $t('text.today')
  return day === dayOf(dayjs().subtract(1, 'day')) ? $t('text.yesterday') : day
}
