/** Native: needs no lock, since the app has only one window. */
export const withTabLock = <Result>(
  _names: string[],
  work: () => Promise<Result>,
): Promise<Result | undefined> => work()
