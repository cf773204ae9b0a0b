import { localTime } from './localTime'

test.each([
  [
    'an ISO time in the device’s time zone',
    new Date(2024, 4, 1, 10, 20, 30, 123).toISOString(),
    '2024-05-01 10:20:30',
  ],
  ['a time without a time zone as it is', '2024-05-01 10:20:30', '2024-05-01 10:20:30'],
  ['a missing time as an empty string', undefined, ''],
  ['an empty string as an empty string', '', ''],
])('formats %s', (_, time, shown) => expect(localTime(time)).toBe(shown))
