import dayjs from 'dayjs'

/** The form in which the back ends write times. */
export const timeText = (date: dayjs.ConfigType = undefined) => dayjs(date).format('YYYY-MM-DD HH:mm:ss')

export const daysAgo = (days: number, time = '10:00:00') =>
  `${dayjs().subtract(days, 'day').format('YYYY-MM-DD')} ${time}`

let lastId = 100_000
/** Ids are unique across all records. */
export const nextId = () => ++lastId
