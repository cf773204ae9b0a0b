// Types of the ES2023 methods that `base/polyfills.ts` adds.
// The `lib` of tsconfig.json stays at ES2022, since newer methods fail on older phones.

interface Array<T> {
  findLast(isWanted: (value: T, index: number) => unknown): T | undefined
  findLastIndex(isWanted: (value: T, index: number) => unknown): number
}

interface ReadonlyArray<T> {
  findLast(isWanted: (value: T, index: number) => unknown): T | undefined
}
