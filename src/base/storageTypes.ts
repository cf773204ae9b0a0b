export interface KeyValueStore {
  getItem(key: string): string | null
  /**
   * Stores a value. If storage is full, removes the old value, so that the next start doesn't read outdated data; with
   * `keepOldIfFull`, the old value stays.
   */
  setItem(key: string, text: string, options?: { keepOldIfFull?: boolean }): void
  removeItem(key: string): void
  /** Returns whether all values were removed. */
  clear(): boolean
}
