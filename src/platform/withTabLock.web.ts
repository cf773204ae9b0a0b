/**
 * Runs `work` if no other browser tab holds a Web Lock with one of the names. Resolves to `undefined` if another tab
 * holds such a lock.
 */
export async function withTabLock<Result>(
  [name, ...others]: string[],
  work: () => Promise<Result>,
): Promise<Result | undefined> {
  // Without HTTPS, browsers have no Web Locks.
  const locks = navigator.locks as LockManager | undefined
  if (!name || !locks) return work()
  let hasStarted = false
  try {
    return await locks.request(name, { ifAvailable: true }, (lock) => {
      hasStarted = true
      return lock ? withTabLock(others, work) : undefined
    })
  } catch (error) {
    if (hasStarted) throw error
    // Chrome: if the member blocks site data, every request for a lock is rejected.
    return work()
  }
}
