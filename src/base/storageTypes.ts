export interface KeyValueStore {
  getItem(key: string): string | null
  /**
   * If storage is full, the old value is removed, so that the next start doesn't read outdated data. `keepOldIfFull`
   * keeps it.
   */
  setItem(key: string, text: string, options?: { keepOldIfFull?: boolean }): void
  removeItem(key: string): void
  /** Returns whether all values were removed. */
  clear(): boolean
}
