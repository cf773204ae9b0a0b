// What members' browsers have beyond the library that tsconfig.json names. Later additions to it fail on some phones.

interface Array<T> {
  findLast(isWanted: (value: T, index: number) => unknown): T | undefined
  findLastIndex(isWanted: (value: T, index: number) => unknown): number
}

interface ReadonlyArray<T> {
  findLast(isWanted: (value: T, index: number) => unknown): T | undefined
}
