export const isRecord = (value: unknown): value is Record<string, unknown> =>
  typeof value === 'object' && value !== null && !Array.isArray(value)

/** "2024-05-01 09:30:00" on the device's clock. */
function timeText(moment: number) {
  const offset = new Date(moment).getTimezoneOffset() * 60_000
  return new Date(moment - offset).toISOString().slice(0, 19).replace('T', ' ')
}

/** A moment in milliseconds, which some back ends send in place of its text. */
const isMoment = (name: string, field: unknown): field is number =>
  typeof field === 'number' && field > 1e12 && field < 1e13 && /(Time|At)$/.test(name)

/**
 * The same value as whoever reads it knows it: rid of its empty fields, since back ends say null for what they could as
 * well leave out, with its moments as texts, and with a plain no where it did not succeed.
 */
export function normalizeResponse<Value>(value: Value): Value {
  if (Array.isArray(value)) value.forEach((entry) => normalizeResponse(entry))
  else if (isRecord(value)) {
    const record: Record<string, unknown> = value
    for (const name in record) {
      const field = record[name]
      if (field === null) delete record[name]
      else if (isMoment(name, field)) record[name] = timeText(field)
      else if (name === 'success' && !parseFlag(field)) record[name] = false
      else normalizeResponse(field)
    }
  }
  return value
}

/** Back ends and page addresses write a flag in several ways: "0" is a no, too. */
export const parseFlag = (flag: unknown) => Boolean(flag) && !['0', 'false'].includes(String(flag))

/** The same record with these of its fields as true or false. What it does not say stays unsaid. */
export function parseFlags<Fields extends object>(record: Fields, names: readonly (keyof Fields)[]): Fields {
  const said = names.filter((name) => record[name] !== undefined)
  return { ...record, ...Object.fromEntries(said.map((name) => [name, parseFlag(record[name])])) }
}

/** What a JSON text holds; nothing when there is none, or none that can be read. */
export function parseJson(text: string | null | undefined): unknown {
  if (!text) return undefined
  try {
    return JSON.parse(text) ?? undefined
  } catch {
    return undefined
  }
}

/** The record of a text that this client has written. */
export function parseRecord<Fields extends object>(
  text: string | null | undefined,
): Partial<Fields> | undefined {
  const record = parseJson(text)
  return isRecord(record) ? (record as Partial<Fields>) : undefined
}

/** Likewise its list; empty for anything else. */
export function parseList<Entry>(text: string | null | undefined): Entry[] {
  const list = parseJson(text)
  return Array.isArray(list) ? list : []
}
