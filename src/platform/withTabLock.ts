/** Runs what no two windows of the client may do at once. On a phone there is one only. */
export const withTabLock = <Result>(
  _names: string[],
  work: () => Promise<Result>,
): Promise<Result | undefined> => work()
