import { setImmediate } from 'node:timers'

/** Runs all timers until `work` settles, and returns its result. */
export async function runTimersUntil<Result>(work: Promise<Result>): Promise<Result> {
  let isOver = false
  const end = () => (isOver = true)
  work.then(end, end)
  await jest.advanceTimersByTimeAsync(0)
  while (!isOver) await jest.advanceTimersByTimeAsync(500)
  return work
}

/** Advances the fake timers by `ms`, including timers that are set meanwhile. */
export async function advanceTime(ms: number) {
  const flushPromises = () => new Promise((resolve) => setImmediate(resolve))
  let isOver = false
  setTimeout(() => (isOver = true), ms)
  for (await flushPromises(); !isOver; await flushPromises()) jest.advanceTimersToNextTimer()
}
