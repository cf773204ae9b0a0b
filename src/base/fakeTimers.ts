import { setImmediate } from 'node:timers'

/** With fake timers: what the work gives, with every wait in it gone by at once. */
export async function runTimersUntil<Result>(work: Promise<Result>): Promise<Result> {
  let isOver = false
  const end = () => (isOver = true)
  work.then(end, end)
  await jest.advanceTimersByTimeAsync(0)
  while (!isOver) await jest.advanceTimersByTimeAsync(500)
  return work
}

/** With fake timers: lets that much time go by, timer by timer, and all that follows from one before the next. */
export async function advanceTime(ms: number) {
  const settle = () => new Promise((goOn) => setImmediate(goOn))
  let isOver = false
  setTimeout(() => (isOver = true), ms)
  for (await settle(); !isOver; await settle()) jest.advanceTimersToNextTimer()
}
