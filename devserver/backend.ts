import type { IncomingHttpHeaders } from 'node:http'

import type { Db, Member } from './db'

/** A request, as passed to a route. */
export interface Call {
  method: string
  path: string
  query: URLSearchParams
  headers: IncomingHttpHeaders
  /** The last part of the path, for routes that end in "/". */
  id: string
  /** The parsed JSON or form fields; `{}` without a body. */
  body: any
  /** The field `param` of the body. Most requests contain their filters there. */
  param: any
  db: Db
  /** Origin of this server, as the client has addressed it. */
  origin: string
  /** The client's language: en, jp, cht or zh. */
  locale: string
  /** The signed-in member, if any. */
  member?: Member
  /** Returns the member, or ends the request with an error for visitors. */
  requireMember(): Member
  setHeader(name: string, value: string): void
}

export type Route = (call: Call) => unknown
/**
 * Routes by "METHOD /path", or by path alone for POST requests. A path that ends in "/" also matches with an id after
 * it.
 */
export type Routes = Record<string, Route>

/** The routes of a feature: `main` below /api/mall and /api, `mall` below /mallapi, `files` below /storage. */
export interface Feature {
  main?: Routes
  mall?: Routes
  files?: Routes
}

/** Thrown by routes that need their own status, body or headers. */
export class CustomResponse extends Error {
  constructor(
    readonly status: number,
    readonly body?: unknown,
    readonly headers: Record<string, string> = {},
  ) {
    super(`answer ${status}`)
  }
}

export const ok = (data?: unknown, msg = '') => ({ success: true, code: 1, msg, data })
export const fail = (msg: string, more: object = {}) => ({
  success: false,
  code: 0,
  msg,
  message: msg,
  ...more,
})

/** Compares ids, which may be numbers or strings. */
export const isSameId = (one: unknown, other: unknown) => String(one) === String(other)

/** Returns the records of a list that belong to the member. Ends the request with an error for visitors. */
export function ownRecords<Entry extends { memberId?: number }>(
  list: Entry[],
  { requireMember }: Call,
): Entry[] {
  const { id } = requireMember()
  return list.filter(({ memberId }) => memberId === id)
}

/** Returns one page of results. `first` is the number of the first page. */
export function pageOf<Entry>(list: Entry[], page: unknown, size: unknown, first = 0): Entry[] {
  const length = Number(size) || 10
  const start = Math.max(0, (Number(page) || first) - first) * length
  return list.slice(start, start + length)
}
