import dayjs, { type ConfigType } from 'dayjs'

/** Returns `time` on the device's clock, or an empty string if it is missing or unreadable. */
export function localTime(time: ConfigType, format = 'YYYY-MM-DD HH:mm:ss'): string {
  // `dayjs(undefined)` is the current time.
  const moment = dayjs(time ?? null)
  return moment.isValid() ? moment.format(format) : ''
}
