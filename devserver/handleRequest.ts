import type { IncomingHttpHeaders, IncomingMessage, ServerResponse } from 'node:http'
import { gzipSync } from 'node:zlib'

import { CustomResponse, fail, type Call, type Routes } from './backend'
import { createDb, type Db } from './db'
import { features } from './features'
import { createNameTranslator, locales } from './translate'

interface Fault {
  path: string
  times: number
  delay?: number
  /** `status` and `body` replace the response. The route isn't called. */
  status?: number
  body?: unknown
  /** When the response is lost, or replaced by `status` and `body`: before or after the request takes effect. */
  drop?: 'before' | 'after'
}

export interface ReceivedCall {
  method: string
  path: string
  query: Record<string, string>
  headers: IncomingHttpHeaders
  body: unknown
  at: number
}

export interface Backend {
  db: Db
  faults: Fault[]
  calls: ReceivedCall[]
  /** The last known language of each visitor. */
  locales: Record<string, string>
  /** Whether to send numbers and booleans as strings, as some back ends do. */
  sendsStrings?: boolean
  /** Whether to report success by `status` alone, as some back ends do. */
  sendsStatusOnly?: boolean
}

export const createBackend = (): Backend => ({ db: createDb(), faults: [], calls: [], locales: {} })

export function resetBackend(backend: Backend) {
  Object.assign(backend, { sendsStrings: false, sendsStatusOnly: false }, createBackend())
}

const tables = { main: {} as Routes, mall: {} as Routes, files: {} as Routes }
for (const feature of features) {
  Object.assign(tables.main, feature.main)
  Object.assign(tables.mall, feature.mall)
  Object.assign(tables.files, feature.files)
}

const prefixes: [string, keyof typeof tables][] = [
  ['/api/mall/', 'main'],
  ['/api/', 'main'],
  ['/mallapi/', 'mall'],
  ['/storage/', 'files'],
]

export async function readBody(request: IncomingMessage): Promise<Buffer> {
  const parts: Buffer[] = []
  for await (const part of request) parts.push(part as Buffer)
  return Buffer.concat(parts)
}

function parseBody(raw: Buffer, type = ''): any {
  if (!raw.length) return {}
  if (type.includes('form-urlencoded')) return Object.fromEntries(new URLSearchParams(raw.toString()))
  if (type.includes('multipart')) return { raw, type }
  try {
    return JSON.parse(raw.toString())
  } catch {
    return { text: raw.toString() }
  }
}

/** Cuts a response off in the middle. If the connection was only closed, browsers would send the request again. */
function loseConnection(response: ServerResponse) {
  response.writeHead(200, { 'Content-Type': 'application/json', 'Content-Length': 1000 })
  response.write('{', () => response.destroy())
}

/** Fields that contain JSON strings. */
const settings = ['offiaccountFollowUrl', 'otherJson', 'declarationInfoRule', 'declarationVisibleConfig']

/** Converts numbers and booleans to strings: 2 to "2", `true` to "1". */
const withStrings = (responseBody: unknown): unknown =>
  JSON.parse(
    JSON.stringify(responseBody, (name, value) => {
      if (settings.includes(name)) return JSON.stringify(withStrings(JSON.parse(value)))
      return ['number', 'boolean'].includes(typeof value) ? String(Number(value)) : value
    }),
  )

/** Replaces `success` by `status` 200, or by the code of the error. */
function withStatus(responseBody: unknown) {
  const { success, code, ...rest } = responseBody as { success?: boolean; code?: number }
  if (success === undefined) return responseBody
  return success ? { ...rest, status: 200 } : { ...rest, code }
}

type Replacer = (key: string, value: unknown) => unknown

/**
 * Makes the URLs of this server's images absolute, also inside longer strings: native apps can't load relative URLs.
 */
const withAbsoluteUrls =
  (origin: string, replace: Replacer = (_, value) => value): Replacer =>
  (key, original) => {
    const value = replace(key, original)
    if (typeof value !== 'string') return value
    return value.replace(/(^|[",])(?=\/(storage|apph5\/assets)\/)/g, `$1${origin}`)
  }

const wait = (ms: number) => new Promise((resolve) => setTimeout(resolve, ms))

function takeFault(faults: Fault[], path: string) {
  const fault = faults.find((one) => path.includes(one.path) && one.times > 0)
  if (fault) fault.times--
  return fault
}

const localeOf = ({ 'accept-language': languages = '' }: IncomingHttpHeaders) =>
  locales[languages.split(/[,;]/)[0].toLowerCase()] ?? locales[languages.slice(0, 2)] ?? 'zh'

/** Identifies web apps by their cookie, native apps by their user agent. */
const visitorOf = ({ cookie = '', 'user-agent': app = '' }: IncomingHttpHeaders) =>
  /\bvisit=\d+/.exec(cookie)?.[0] ?? app

/**
 * Remembers the visitor's language, which not every request contains. Mall requests in Chinese have no `locale` header:
 * they mean simplified Chinese, unless the visitor has requested traditional translations.
 */
export function rememberLanguage({ locales: languages }: Backend, { headers, url = '' }: IncomingMessage) {
  const visitor = visitorOf(headers)
  const requested = headers.locale ?? locales[/\btargetLanguage=([\w-]+)/.exec(url)?.[1] ?? '']
  const isToMall = url.includes('/mallapi/') && languages[visitor] !== 'cht'
  if (requested) languages[visitor] = String(requested)
  else if (isToMall || /\/zh-CN\b[^/]*\.(js|bundle)/.test(url)) languages[visitor] = 'zh'
}

const acceptsGzip = ({ req }: ServerResponse) => String(req.headers['accept-encoding']).includes('gzip')

function send(
  response: ServerResponse,
  status: number,
  body: unknown,
  headers: Record<string, string> = {},
  replacer?: Replacer,
) {
  const isText = typeof body === 'string'
  const isBytes = Buffer.isBuffer(body)
  const text = isText || isBytes || body === undefined ? (body as string) : JSON.stringify(body, replacer)
  // Compresses long texts, like a production web server.
  const isCompressed = acceptsGzip(response) && text?.length > 1000 && !isBytes
  response.writeHead(status, {
    ...(isCompressed && { 'Content-Encoding': 'gzip' }),
    'Content-Type': isText
      ? 'text/plain; charset=utf-8'
      : isBytes
        ? 'application/octet-stream'
        : 'application/json',
    'Access-Control-Allow-Origin': '*',
    'Access-Control-Allow-Headers': '*, authorization',
    'Access-Control-Expose-Headers': 'authorization, openaccessjwt',
    ...headers,
  })
  response.end(isCompressed ? gzipSync(text) : text)
}

/** Handles a request to either back end. Returns `false` for other URLs. */
export async function handleRequest(
  backend: Backend,
  request: IncomingMessage,
  response: ServerResponse,
): Promise<boolean> {
  const host = request.headers['x-forwarded-host'] ?? request.headers.host ?? 'localhost'
  const origin = `http://${host}`
  const url = new URL((request.url ?? '/').replace(/^\/+/, '/'), origin)
  const fullPath = url.pathname.replace(/\/{2,}/g, '/')
  const prefix = prefixes.find(([start]) => fullPath.startsWith(start))
  if (!prefix) return false
  if (request.method === 'OPTIONS') {
    send(response, 204, undefined, { 'Access-Control-Allow-Methods': '*' })
    return true
  }

  const [start, table] = prefix
  const path = `/${fullPath.slice(start.length)}`
  const method = request.method ?? 'GET'
  const raw = await readBody(request)
  const body = parseBody(raw, request.headers['content-type'])
  const { db } = backend
  backend.calls.push({
    method,
    path: fullPath,
    query: Object.fromEntries(url.searchParams),
    headers: request.headers,
    body: Buffer.isBuffer(body?.raw) ? '(form)' : body,
    at: Date.now(),
  })

  const fault = takeFault(backend.faults, fullPath)
  if (fault?.delay) await wait(fault.delay)
  const isReplaced = fault && (fault.status || fault.body !== undefined)
  const sendFault = () =>
    isReplaced
      ? send(response, fault.status ?? 200, fault.body ?? { success: false, msg: '' })
      : loseConnection(response)
  if (fault?.drop === 'before' || (isReplaced && !fault.drop)) {
    sendFault()
    return true
  }

  const locale = backend.locales[visitorOf(request.headers)] ?? localeOf(request.headers)
  const idAt = path.lastIndexOf('/') + 1
  const headers: Record<string, string> = {}
  const token = String(request.headers.authorization ?? '')
  const member = db.members.find((one) => String(one.id) === db.sessions[token])
  const call: Call = {
    method,
    path,
    query: url.searchParams,
    headers: request.headers,
    id: path.slice(idAt),
    body,
    param: body?.param ?? {},
    db,
    origin,
    locale,
    member,
    requireMember() {
      if (member) return member
      throw new CustomResponse(token ? 401 : 200, fail('请先登录'))
    },
    setHeader: (name, value) => void (headers[name] = value),
  }

  const routes = tables[table]
  const route =
    routes[`${method} ${path}`] ??
    (method === 'POST' ? routes[path] : undefined) ??
    routes[`${method} ${path.slice(0, idAt)}`] ??
    routes[`${method} *`]
  try {
    if (!route) {
      console.warn(`mock server: no route for ${method} ${fullPath}`)
      send(response, 404, fail(`没有这个接口 ${path}`))
      return true
    }
    const result = await route(call)
    const formatted = backend.sendsStatusOnly ? withStatus(result) : result
    const responseBody = backend.sendsStrings && table !== 'files' ? withStrings(formatted) : formatted
    if (fault?.drop === 'after') sendFault()
    else
      send(
        response,
        200,
        responseBody,
        headers,
        withAbsoluteUrls(origin, table === 'main' ? createNameTranslator(locale) : undefined),
      )
  } catch (error) {
    if (error instanceof CustomResponse)
      send(response, error.status, error.body, { ...headers, ...error.headers })
    else {
      console.error(`mock server: error in ${method} ${fullPath}`, error)
      send(response, 500, fail('内部服务错误'))
    }
  }
  return true
}
