/**
 * Runs `work` in one browser tab at a time, by a Web Lock for each name. Resolves to `undefined` if another tab holds
 * one of the locks.
 */
export async function withTabLock<Result>(
  [name, ...others]: string[],
  work: () => Promise<Result>,
): Promise<Result | undefined> {
  // Browsers have no Web Locks without HTTPS.
  const locks = navigator.locks as LockManager | undefined
  if (!name || !locks) return work()
  return locks.request(name, { ifAvailable: true }, (lock) => (lock ? withTabLock(others, work) : undefined))
}
