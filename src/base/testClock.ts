/** With fake timers: what the work gives, with every wait in it gone by at once. */
export async function inNoTime<Result>(work: Promise<Result>): Promise<Result> {
  let isOver = false
  const end = () => (isOver = true)
  work.then(end, end)
  await jest.advanceTimersByTimeAsync(0)
  while (!isOver) await jest.advanceTimersByTimeAsync(500)
  return work
}
