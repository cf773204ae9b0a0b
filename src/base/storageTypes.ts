export interface KeyValueStore {
  getItem(key: string): string | null
  /** Where there is no room for a text, the next start has none rather than an outdated one, unless `orOlder` says so. */
  setItem(key: string, text: string, options?: { orOlder?: boolean }): void
  removeItem(key: string): void
  /** Whether everything is gone. */
  clear(): boolean
}
