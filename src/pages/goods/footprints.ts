import dayjs from 'dayjs'

import { $t } from '@/i18n/language'
import type { BrowseRecord } from '@/services/mallApi/types'

export type FootprintRow = { day: string } | { visit: BrowseRecord }

/** A day as the list is grouped by; the year does not count. */
const dayOf = (time: dayjs.ConfigType) => dayjs(time).format('MM月DD日')

/** The visits under their days, the newest day first. */
export function footprintRows(visits: BrowseRecord[]): FootprintRow[] {
  const days = new Map<string, BrowseRecord[]>()
  for (const visit of visits) {
    const day = dayOf(visit.lastVisitTime)
    days.set(day, [...(days.get(day) ?? []), visit])
  }
  return [...days]
    .sort(([, [one]], [, [other]]) => dayjs(other.lastVisitTime).diff(one.lastVisitTime))
    .flatMap(([day, own]) => [{ day }, ...own.map((visit) => ({ visit }))])
}

export function dayLabel(day: string): string {
  if (day === dayOf(undefined)) return $t('text.today')
  return day === dayOf(dayjs().subtract(1, 'day')) ? $t('text.yesterday') : day
}
