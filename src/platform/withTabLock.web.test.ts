/*
 * Replaces `navigator.locks` with fakes to tell two failures apart: a refused lock must not stop
 * the work, and an error of the work itself must not start it again.
 */
import { withTabLock } from './withTabLock'

const setLocks = (request: (name: string, options: object, run: (lock: object) => unknown) => unknown) =>
  Object.defineProperty(navigator, 'locks', { value: { request }, configurable: true })

test('the work runs once if the browser refuses locks, and also if the work itself fails', async () => {
  const work = jest.fn(async () => 'ordered')
  setLocks(() => Promise.reject(new DOMException('Access denied', 'SecurityError')))
  expect(await withTabLock(['cart'], work)).toBe('ordered')
  expect(work).toHaveBeenCalledTimes(1)

  setLocks(async (_name, _options, run) => run({}))
  work.mockRejectedValueOnce(new Error('connection lost'))
  await expect(withTabLock(['cart'], work)).rejects.toThrow('connection lost')
  // One run from each half: a retry after the error would make it three.
  expect(work).toHaveBeenCalledTimes(2)
})
