import { localTime } from './localTime'

test.each([
  ['in ISO format', new Date(2024, 4, 1, 10, 20, 30, 123).toISOString(), '2024-05-01 10:20:30'],
  ['without a time zone', '2024-05-01 10:20:30', '2024-05-01 10:20:30'],
  ['that is missing', undefined, ''],
  ['that is empty', '', ''],
])('shows a time %s on the device’s clock, or not at all', (_, time, shown) =>
  expect(localTime(time)).toBe(shown),
)
