import dayjs, { type ConfigType } from 'dayjs'

/** Formats `time` in the device's time zone. Returns an empty string if `time` is missing or unreadable. */
export function localTime(time: ConfigType, format = 'YYYY-MM-DD HH:mm:ss'): string {
  // `dayjs(undefined)` is the current time.
  const moment = dayjs(time ?? null)
  return moment.isValid() ? moment.format(format) : ''
}
