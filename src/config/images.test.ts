import { loadImage } from './images'
import { imageSources } from './imageSources'

test('shows the shield for a name that no picture has, and says so once', () => {
  const log = jest.spyOn(console, 'log').mockImplementation(() => {})
  expect(loadImage('flowChangeType99')).toBe(imageSources.safe)
  expect(loadImage('toString')).toBe(imageSources.safe)
  expect(log.mock.calls).toEqual([
    ['images[imageName]', 'flowChangeType99'],
    ['images[imageName]', 'toString'],
  ])
})
