import { limitDecimal, multiplication } from '@/base/decimal'
import { isRecord, parseJson } from '@/base/json'
import { textOf } from '@/components/webview/webViewMessage'

// Taobao's response formats are undocumented: records are recognised by their fields, wherever they are in a response.

export type Fields = Record<string, unknown>

/** A record in a response, with its key and the records around it, outermost first. */
export interface NestedRecord {
  name: string
  record: Fields
  parents: NestedRecord[]
}

/** Maximum nesting depth of a response. */
const maxDepth = 20

/** Parses the responses that a `captureResponses` script has posted. */
export const parseAnswers = (input: unknown): unknown[] =>
  Array.isArray(input) ? input.map((text) => parseJson(textOf(text))) : []

/** The name of Taobao's cart API ends in ".bag". */
export const isCartResponse = (response: unknown): response is Fields =>
  isRecord(response) && textOf(response.api).endsWith('.bag')

/** Some records wrap their data in `fields`. */
export const unwrapFields = (record: Fields): Fields => {
  const { fields, ...others } = record
  return isRecord(fields) ? { ...others, ...fields } : record
}

/** Yields every record in a response, outer ones first. */
export function* nestedRecords(
  response: unknown,
  name = '',
  parents: NestedRecord[] = [],
): Generator<NestedRecord> {
  if (parents.length > maxDepth) return
  if (Array.isArray(response)) {
    for (const entry of response) if (isRecord(entry)) yield* nestedRecords(entry, name, parents)
  }
  if (!isRecord(response)) return
  const nested = { name, parents, record: unwrapFields(response) }
  yield nested
  const innerParents = [...parents, nested]
  for (const [inner, value] of Object.entries(nested.record)) yield* nestedRecords(value, inner, innerParents)
}

/** Returns the value at a key or at a path such as "pay.now". */
const valueAt = (record: Fields, path: string) =>
  path.split('.').reduce<unknown>((value, name) => (isRecord(value) ? value[name] : undefined), record)

/** Returns the first non-empty string or number at these paths, as a string. */
export const textAt = (record: Fields, ...paths: string[]) =>
  paths.map((path) => textOf(valueAt(record, path))).find(Boolean) ?? ''

/** Returns the first id at these paths. Skips unsafe integers, whose last digits are wrong. */
export const idAt = (record: Fields, ...paths: string[]) =>
  paths
    .map((path) => valueAt(record, path))
    .filter((value) => typeof value === 'string' || Number.isSafeInteger(value))
    .map(String)
    .find((text) => /^\d+$/.test(text)) ?? ''

/** Converts an amount to fen. Integers are fen already; amounts with a currency symbol or decimals are in yuan. */
export function fenOf(amount: string): number | undefined {
  const value = limitDecimal(amount)
  if (value === undefined) return undefined
  const fen = Math.round(/^\d+$/.test(amount) ? value : multiplication(value, 100))
  return Number.isSafeInteger(fen) ? fen : undefined
}
