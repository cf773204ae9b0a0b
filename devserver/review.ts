import type { Db } from './db'

type Decide = (db: Db, record: Record<string, any>, approve: boolean, reason: string) => void

/**
 * Functions that approve or reject an application, by the name of its list in the database. Each feature adds its own
 * function.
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
