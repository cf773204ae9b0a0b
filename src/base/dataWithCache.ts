import { parseJson } from './json'
import { localStorage } from './storage'

function isErrorResponse(value: unknown) {
  return typeof value === 'object' && value !== null && (value as { success?: unknown }).success === false
}

function readCache<Value>(key: string, validate?: (value: Value) => boolean): Value | undefined {
  const value = parseJson(localStorage.getItem(key)) as Value | undefined
  if (value === undefined || isErrorResponse(value) || (validate && !validate(value))) return
  return value
}

/** Stores a value for the next start. An error response doesn't replace the last good value. */
function storeCache<Value>(key: string, value: Value, validate?: (value: Value) => boolean) {
  if (value === undefined || value === null || isErrorResponse(value) || (validate && !validate(value)))
    return
  try {
    localStorage.setItem(key, JSON.stringify(value))
  } catch (error) {
    console.error(`Failed to save cache for ${key}:`, error)
  }
}

/**
 * Returns the value cached by an earlier start, and refreshes the cache in the background for the next start. If
 * nothing usable is cached, waits for the fresh value.
 */
export async function getDataWithCache<Value>(
  key: string,
  fetch: () => Promise<Value>,
  validate?: (value: Value) => boolean,
  onCached?: (value: Value) => void,
): Promise<Value> {
  const cached = readCache(key, validate)
  if (cached !== undefined) {
    onCached?.(cached)
    fetch().then(
      (fresh) => storeCache(key, fresh, validate),
      (error) => console.warn(`Failed to fetch fresh data for ${key}:`, String(error)),
    )
    return cached
  }
  try {
    const fresh = await fetch()
    storeCache(key, fresh, validate)
    return fresh
  } catch (error) {
    console.warn(`Failed to fetch data for ${key}:`, String(error))
    throw error
  }
}
