export const isRecord = (value: unknown): value is Record<string, unknown> =>
  typeof value === 'object' && value !== null && !Array.isArray(value)

/**
 * The same value, rid of its empty fields. Back ends say null for what they could as well leave out; whoever reads them
 * knows one kind of nothing.
 */
export function withoutNulls<Value>(value: Value): Value {
  if (Array.isArray(value)) value.forEach((entry) => withoutNulls(entry))
  else if (isRecord(value)) {
    for (const name in value) {
      if (value[name] === null) delete value[name]
      else withoutNulls(value[name])
    }
  }
  return value
}

/** Back ends and page addresses write a flag in several ways: "0" is a no, too. */
export const isOn = (flag: unknown) => Boolean(flag) && !['0', 'false'].includes(String(flag))

/** What a JSON text holds; nothing when there is none, or none that can be read. */
export function readJson(text: string | null | undefined): unknown {
  if (!text) return undefined
  try {
    return JSON.parse(text) ?? undefined
  } catch {
    return undefined
  }
}

/** The record of a text that this client has written. */
export function readRecord<Fields extends object>(
  text: string | null | undefined,
): Partial<Fields> | undefined {
  const record = readJson(text)
  return isRecord(record) ? (record as Partial<Fields>) : undefined
}

/** Likewise its list; empty for anything else. */
export function readList<Entry>(text: string | null | undefined): Entry[] {
  const list = readJson(text)
  return Array.isArray(list) ? list : []
}
