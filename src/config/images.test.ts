/*
 * Checks the fallback of `loadImage` for names outside the table.
 */
import { loadImage } from './images'
import { imageSources } from './imageSources'

test('returns a shield and logs the name if there is no such image', () => {
  const log = jest.spyOn(console, 'log').mockImplementation(() => {})
  expect(loadImage('flowChangeType99')).toBe(imageSources.safe)
  // Plain objects inherit `toString`, so only an own-property check rejects this name.
  expect(loadImage('toString')).toBe(imageSources.safe)
  expect(log.mock.calls).toEqual([
    ['images[imageName]', 'flowChangeType99'],
    ['images[imageName]', 'toString'],
  ])
})
