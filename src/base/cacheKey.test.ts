/*
 * Pins one key exactly and checks that reordered fields, which serialize differently, change it.
 */
import { makeBase64CacheKey } from './cacheKey'

test('returns the key that the back end expects, which depends on the order of the fields', () => {
  expect(makeBase64CacheKey('abc')).toBe('1ekhq7f-2y0n9r-1hiidvj')
  expect(makeBase64CacheKey({ a: 1, b: 2 })).not.toBe(makeBase64CacheKey({ b: 2, a: 1 }))
})
