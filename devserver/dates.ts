import dayjs from 'dayjs'

/** This moment, as the back ends write times. */
export const timeText = () => dayjs().format('YYYY-MM-DD HH:mm:ss')

export const daysAgo = (days: number, time = '10:00:00') =>
  `${dayjs().subtract(days, 'day').format('YYYY-MM-DD')} ${time}`

let lastId = 100_000
/** Ids are unique across all records. */
export const nextId = () => ++lastId
