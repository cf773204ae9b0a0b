import dayjs from 'dayjs'

/** The current time, in the format of the back ends. */
export const currentTime = () => dayjs().format('YYYY-MM-DD HH:mm:ss')

export const daysAgo = (days: number, time = '10:00:00') =>
  `${dayjs().subtract(days, 'day').format('YYYY-MM-DD')} ${time}`

let lastId = 100_000
/** Returns a new id, which is unique across all records. */
export const nextId = () => ++lastId
