import { isRecord } from './json'

type Plain = Record<string, unknown>

/** Returns a merged copy. Nested records are merged, arrays are replaced, and `undefined` overwrites nothing. */
export function deepMerge<Target extends object>(target: Target, ...sources: object[]): Target {
  const merged: Plain = { ...(target as Plain) }
  for (const source of sources) {
    for (const [key, value] of Object.entries(source)) {
      if (value === undefined || key === '__proto__') continue
      const known = merged[key]
      merged[key] = isRecord(value) ? deepMerge(isRecord(known) ? known : {}, value) : value
    }
  }
  return merged as Target
}
