import type { IncomingHttpHeaders } from 'node:http'

import type { Db, Member } from './db'

/** One call of the client, as a route sees it. */
export interface Call {
  method: string
  path: string
  query: URLSearchParams
  headers: IncomingHttpHeaders
  /** What stands behind the address of a route that ends in "/". */
  id: string
  /** JSON, form fields or nothing, as a record. */
  body: any
  /** `body.param`, where most filters stand. */
  param: any
  db: Db
  /** Scheme and host under which the client sees this server. */
  origin: string
  /** The client's language, as it names it: en, jp, cht or zh. */
  locale: string
  /** The member of the session, if the call carries one. */
  member?: Member
  /** The member; a visitor is refused. */
  signedIn(): Member
  setHeader(name: string, value: string): void
}

export type Route = (call: Call) => unknown
/** Keys are paths of POST calls, or "GET /path"; "GET /path/" takes any id behind it. */
export type Routes = Record<string, Route>

/** What a group of paths answers; `main` under /api/mall and /api, `mall` under /mallapi, `files` under /storage. */
export interface Feature {
  main?: Routes
  mall?: Routes
  files?: Routes
}

/** Ends a call with something else than an envelope. */
export class Answer extends Error {
  constructor(
    readonly status: number,
    readonly body?: unknown,
    readonly headers: Record<string, string> = {},
  ) {
    super(`answer ${status}`)
  }
}

export const ok = (data?: unknown, msg = '') => ({ success: true, code: 1, msg, data })
export const refuse = (msg: string, more: object = {}) => ({
  success: false,
  code: 0,
  msg,
  message: msg,
  ...more,
})

/** Ids come as numbers or as texts. */
export const isSame = (one: unknown, other: unknown) => String(one) === String(other)

/** Those records of a list that belong to the member; a visitor is refused. */
export function ownOf<Entry extends { memberId?: number }>(list: Entry[], { signedIn }: Call): Entry[] {
  const { id } = signedIn()
  return list.filter(({ memberId }) => memberId === id)
}

/** One page of a list, its number counted from `first`. */
export function pageOf<Entry>(list: Entry[], page: unknown, size: unknown, first = 0): Entry[] {
  const length = Number(size) || 10
  const start = Math.max(0, (Number(page) || first) - first) * length
  return list.slice(start, start + length)
}
