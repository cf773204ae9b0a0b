export interface KeyValueStore {
  getItem(key: string): string | null
  setItem(key: string, text: string): void
  removeItem(key: string): void
  /** Whether everything is gone. */
  clear(): boolean
}
