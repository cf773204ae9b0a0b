import { limitDecimal, multiplication } from '@/base/decimal'
import { isRecord, parseJson } from '@/base/json'
import { textOf } from '@/components/webview/webViewMessage'

// Where nobody has written down what a page's answers look like, what is sought is known by its shape, wherever it lies.

export type Fields = Record<string, unknown>

/** A record of an answer with the name under which it stands, and those around it, the outermost first. */
export interface Place {
  name: string
  record: Fields
  around: Place[]
}

/** No page nests what it shows any deeper. */
const deepest = 20

/** The answers that `heardAnswers` has posted. */
export const parseAnswers = (posted: unknown): unknown[] =>
  Array.isArray(posted) ? posted.map((text) => parseJson(textOf(text))) : []

/** Taobao names the queries of its cart after a bag. */
export const isOfCart = (answer: unknown): answer is Fields =>
  isRecord(answer) && textOf(answer.api).endsWith('.bag')

/** Pages wrap what a record holds into its `fields`. */
export const unwrapped = (record: Fields): Fields => {
  const { fields, ...others } = record
  return isRecord(fields) ? { ...others, ...fields } : record
}

/** Every record in an answer, each before those within it. */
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

/** What lies in a record under a name or a path such as "pay.now". */
const valueAt = (record: Fields, path: string) =>
  path.split('.').reduce<unknown>((value, name) => (isRecord(value) ? value[name] : undefined), record)

/** The text or number under the first of these paths that has one. */
export const textAt = (record: Fields, ...paths: string[]) =>
  paths.map((path) => textOf(valueAt(record, path))).find(Boolean) ?? ''

/** Likewise an id. A number too long to be exact has lost its last digits. */
export const idAt = (record: Fields, ...paths: string[]) =>
  paths
    .map((path) => valueAt(record, path))
    .filter((value) => typeof value === 'string' || Number.isSafeInteger(value))
    .map(String)
    .find((text) => /^\d+$/.test(text)) ?? ''

/** Pages write fen as whole numbers; what has a sign or decimals is yuan. */
export function fenOf(amount: string): number | undefined {
  const value = limitDecimal(amount)
  if (value === undefined) return undefined
  const fen = Math.round(/^\d+$/.test(amount) ? value : multiplication(value, 100))
  return Number.isSafeInteger(fen) ? fen : undefined
}
