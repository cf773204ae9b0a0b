import { limitDecimal, multiplication } from '@/base/decimal'
import { isRecord, parseJson } from '@/base/json'
import { textOf } from '@/components/webview/webViewMessage'

// Taobao's response formats are undocumented: records are recognised by their fields, wherever they are in a response.

export type Fields = Record<string, unknown>

/** A record in a response, with its key and the records around it, outermost first. */
export interface Place {
  name: string
  record: Fields
  around: Place[]
}

/** Maximum nesting depth of a response. */
const deepest = 20

/** Parses the responses that a `captureResponses` script has posted. */
export const parseAnswers = (posted: unknown): unknown[] =>
  Array.isArray(posted) ? posted.map((text) => parseJson(textOf(text))) : []

/** The name of Taobao's cart API ends in ".bag". */
export const isOfCart = (answer: unknown): answer is Fields =>
  isRecord(answer) && textOf(answer.api).endsWith('.bag')

/** Some records wrap their data in `fields`. */
export const unwrapped = (record: Fields): Fields => {
  const { fields, ...others } = record
  return isRecord(fields) ? { ...others, ...fields } : record
}

/** Yields every record in a response, outer ones first. */
export function* placesIn(answer: unknown, name = '', around: Place[] = []): Generator<Place> {
  if (around.length > deepest) return
  if (Array.isArray(answer)) {
    for (const entry of answer) if (isRecord(entry)) yield* placesIn(entry, name, around)
  }
  if (!isRecord(answer)) return
  const place = { name, around, record: unwrapped(answer) }
  yield place
  const within = [...around, place]
  for (const [inner, value] of Object.entries(place.record)) yield* placesIn(value, inner, within)
}

/** Returns the value at a key or at a path such as "pay.now". */
const valueAt = (record: Fields, path: string) =>
  path.split('.').reduce<unknown>((value, name) => (isRecord(value) ? value[name] : undefined), record)

/** Returns the first non-empty string or number at these paths, as a string. */
export const textAt = (record: Fields, ...paths: string[]) =>
  paths.map((path) => textOf(valueAt(record, path))).find(Boolean) ?? ''

/** The same for ids. Skips unsafe integers, whose last digits are wrong. */
export const idAt = (record: Fields, ...paths: string[]) =>
  paths
    .map((path) => valueAt(record, path))
    .filter((value) => typeof value === 'string' || Number.isSafeInteger(value))
    .map(String)
    .find((text) => /^\d+$/.test(text)) ?? ''

/** Integers are fen; amounts with a currency symbol or decimals are yuan. */
export function fenOf(amount: string): number | undefined {
  const value = limitDecimal(amount)
  if (value === undefined) return undefined
  const fen = Math.round(/^\d+$/.test(amount) ? value : multiplication(value, 100))
  return Number.isSafeInteger(fen) ? fen : undefined
}
