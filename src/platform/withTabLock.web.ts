/** Runs what no two tabs of a browser may do at once; gives nothing while another one is at any of it. */
export async function withTabLock<Result>(
  [name, ...others]: string[],
  work: () => Promise<Result>,
): Promise<Result | undefined> {
  // A page that came without TLS has no locks.
  const locks = navigator.locks as LockManager | undefined
  if (!name || !locks) return work()
  return locks.request(name, { ifAvailable: true }, (lock) => (lock ? withTabLock(others, work) : undefined))
}
