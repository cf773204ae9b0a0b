import type { Db } from './db'

type Decide = (db: Db, record: Record<string, any>, approve: boolean, reason: string) => void

/**
 * Applications that the shop approves or rejects, by the name of their list in the database. Features add theirs here.
 */
export const reviews: Record<string, Decide> = {}

/** Approves or rejects the application with this id or number. */
export function review(
  db: Db,
  { id, approve, reason = '' }: { id: number | string; approve: boolean; reason?: string },
) {
  for (const [name, decide] of Object.entries(reviews)) {
    const records = (db as Record<string, any>)[name] as Record<string, any>[]
    const record = records.find((one) =>
      [one.id, one.code, one.orderCode].some((key) => key && String(key) === String(id)),
    )
    if (record) return decide(db, record, approve, reason)
  }
  throw new Error(`There is no application ${id}`)
}
