import type { IncomingMessage, ServerResponse } from 'node:http'

import { readBody, resetBackend, type Backend } from './handleRequest'
import { nextId } from './dates'
import { shipAlibabaOrder } from './features/alibabaOrders'
import { fundOf } from './features/funds'
import { goldFundOf } from './features/gold'
import { weighOrder, shipOrder } from './features/orders'
import { receiveParcel } from './features/parcels'
import { shipPurchase } from './features/purchases'
import { review } from './review'

type Control = (backend: Backend, body: any, query: URLSearchParams) => unknown

/** Lists with a single record per member, which therefore needs no id. */
const singleRecords: Record<string, typeof fundOf | typeof goldFundOf> = {
  funds: fundOf,
  goldFunds: goldFundOf,
}

/**
 * Adds records to the database, or updates the records with a known `id`. New records belong to the member `account`.
 */
function putRecords({ db }: Backend, { account = 'demo01', ...lists }: Record<string, any>) {
  const memberId = db.members.find((member) => member.account === account)?.id
  if (!memberId) throw new Error(`There is no member ${account}`)
  for (const [name, records] of Object.entries(lists)) {
    const list = (db as Record<string, any>)[name]
    if (!Array.isArray(list)) throw new Error(`There is no list ${name}`)
    for (const record of [...records].reverse()) {
      const id = record.id ?? singleRecords[name]?.(db, memberId).id ?? nextId()
      const index = list.findIndex((known) => String(known.id) === String(id))
      if (index < 0) list.unshift({ memberId, ...record, id })
      else list[index] = { ...list[index], ...record }
    }
  }
}

/** Control endpoints by path, for end-to-end tests and manual testing. */
const controls: Record<string, Control> = {
  '/dev/reset': (backend) => resetBackend(backend),
  '/dev/data': (backend, body) => putRecords(backend, body),
  /** Empties lists of the database, given by their names. */
  '/dev/clear': ({ db }, names: (keyof Backend['db'])[]) => {
    for (const name of names) Object.assign(db, { [name]: [] })
  },
  '/dev/shop': ({ db }, body) => {
    for (const [key, value] of Object.entries(body)) {
      if (key in db.shop) (db.shop as Record<string, unknown>)[key] = value
      else (db.shopSettings as Record<string, unknown>)[key] = value
    }
  },
  '/dev/design': ({ db }, { key, design }) => void (db.designs[key] = design),
  '/dev/fault': ({ faults }, body) => void faults.push({ times: 1, ...body }),
  '/dev/parcels/arrive': ({ db }, body) => receiveParcel(db, body),
  '/dev/orders/payable': ({ db }, body) => weighOrder(db, body),
  '/dev/orders/ship': ({ db }, body) => shipOrder(db, body),
  '/dev/purchases/ship': ({ db }, body) => (body.outerOrderId ? shipAlibabaOrder : shipPurchase)(db, body),
  '/dev/review': ({ db }, body) => review(db, body),
  /** Makes the mock server send numbers and booleans as strings. */
  '/dev/texts': (backend) => void (backend.sendsStrings = true),
  /** Makes the mock server report success by `status` 200 only, and errors by their code. */
  '/dev/status': (backend) => void (backend.sendsStatusOnly = true),
  '/dev/expire': ({ db }, { account }) => {
    const member = db.members.find((one) => one.account === account)
    for (const [token, id] of Object.entries(db.sessions))
      if (id === String(member?.id)) delete db.sessions[token]
  },
  '/dev/calls': ({ calls }, _, query) => calls.filter((call) => call.path.includes(query.get('path') ?? '')),
}

export async function control(backend: Backend, request: IncomingMessage, response: ServerResponse) {
  const url = new URL(request.url ?? '/', 'http://localhost')
  const run = controls[url.pathname]
  if (!run) return false
  const raw = (await readBody(request)).toString()
  let status = 200
  let result: unknown
  try {
    result = (await run(backend, raw ? JSON.parse(raw) : {}, url.searchParams)) ?? { done: true }
  } catch (error) {
    status = 400
    result = { error: String(error) }
  }
  response.writeHead(status, { 'Content-Type': 'application/json' })
  response.end(JSON.stringify(result))
  return true
}
