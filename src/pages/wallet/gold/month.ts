import dayjs, { type Dayjs } from 'dayjs'

import { currentLanguage } from '@/i18n/language'

export const wireDate = 'YYYY-MM-DD'

/** Parses a date in the device's time zone. Defaults to today. */
export function dayOf(text?: string): Dayjs {
  const day = dayjs(text || undefined)
  return (day.isValid() ? day : dayjs()).startOf('day')
}

/** Returns the weeks of a month from Sunday on, including days of the neighbouring months. */
export function weeksOf(month: Dayjs): Dayjs[][] {
  const first = month.startOf('month').startOf('week')
  const count = Math.ceil((month.startOf('month').day() + month.daysInMonth()) / 7)
  return Array.from({ length: count }, (_, week) =>
    Array.from({ length: 7 }, (_, day) => first.add(week * 7 + day, 'day')),
  )
}

/** Formats a date in the member's language. */
export const inWords = (day: Dayjs, form: Intl.DateTimeFormatOptions) =>
  new Intl.DateTimeFormat(currentLanguage().replace('_', '-'), form).format(day.toDate())
