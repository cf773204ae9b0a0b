export const isRecord = (value: unknown): value is Record<string, unknown> =>
  typeof value === 'object' && value !== null && !Array.isArray(value)

/** Formats a time as "2024-05-01 09:30:00" in the device's time zone. */
function formatTime(time: number) {
  const offset = new Date(time).getTimezoneOffset() * 60_000
  return new Date(time - offset).toISOString().slice(0, 19).replace('T', ' ')
}

/** Whether a field contains a time in ms, which some back ends send instead of a formatted time. */
const isTimestamp = (name: string, field: unknown): field is number =>
  typeof field === 'number' && field > 1e12 && field < 1e13 && /(Time|At)$/.test(name)

/**
 * Normalises a response in place: removes `null` fields, formats times, and sets `success` to `false` if it is "0" or
 * "false".
 */
export function normalizeResponse<Value>(value: Value): Value {
  if (Array.isArray(value)) value.forEach((entry) => normalizeResponse(entry))
  else if (isRecord(value)) {
    const record: Record<string, unknown> = value
    for (const name in record) {
      const field = record[name]
      if (field === null) delete record[name]
      else if (isTimestamp(name, field)) record[name] = formatTime(field)
      else if (name === 'success' && !parseFlag(field)) record[name] = false
      else normalizeResponse(field)
    }
  }
  return value
}

/** Parses a flag of a back end or a URL: the strings "0" and "false" are `false`, too. */
export const parseFlag = (flag: unknown) => Boolean(flag) && !['0', 'false'].includes(String(flag))

/** Returns a copy of a record with the named fields converted to booleans. Missing fields stay missing. */
export function parseFlags<Fields extends object>(record: Fields, names: readonly (keyof Fields)[]): Fields {
  const present = names.filter((name) => record[name] !== undefined)
  return { ...record, ...Object.fromEntries(present.map((name) => [name, parseFlag(record[name])])) }
}

type Reviver = (this: unknown, name: string, value: unknown) => unknown

/** Reviver for `JSON.parse` that removes `null` fields. Lists keep their `null` entries, and so their indexes. */
export const withoutNullFields: Reviver = function (_, value) {
  return value === null && !Array.isArray(this) ? undefined : value
}

/**
 * Reviver for JSON texts inside of responses, where `normalizeResponse` doesn't reach: removes `null` fields and `null`
 * entries of lists at every depth.
 */
export const withoutNulls: Reviver = function (name, value) {
  return Array.isArray(value)
    ? value.filter((entry) => entry !== null)
    : withoutNullFields.call(this, name, value)
}

/** Returns `undefined` for missing or invalid JSON. */
export function parseJson(text: string | null | undefined, reviver?: Reviver): unknown {
  if (!text) return undefined
  try {
    return JSON.parse(text, reviver) ?? undefined
  } catch {
    return undefined
  }
}

/** Parses an object. The types of its fields are not checked. */
export function parseRecord<Fields extends object>(
  text: string | null | undefined,
  reviver?: Reviver,
): Partial<Fields> | undefined {
  const record = parseJson(text, reviver)
  return isRecord(record) ? (record as Partial<Fields>) : undefined
}

/** Parses an array, without its `null` entries. Returns an empty array for any other text. */
export function parseList<Entry>(text: string | null | undefined, reviver?: Reviver): Entry[] {
  const list = parseJson(text, reviver)
  return Array.isArray(list) ? list.filter((entry) => entry !== null) : []
}
