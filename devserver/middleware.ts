import fs from 'node:fs'
import type { IncomingMessage, ServerResponse } from 'node:http'
import path from 'node:path'

import { answer, createBackend, hearLanguage } from './answer'
import { control } from './control'

const types: Record<string, string> = {
  '.html': 'text/html; charset=utf-8',
  '.js': 'text/javascript',
  '.json': 'application/json',
  '.css': 'text/css',
  '.png': 'image/png',
  '.webp': 'image/webp',
  '.jpg': 'image/jpeg',
  '.svg': 'image/svg+xml',
  '.ico': 'image/x-icon',
  '.ttf': 'font/ttf',
  '.map': 'application/json',
}

/** Only the page's own scripts run, and no page frames it but its host and the page designer. */
const pagePolicy = () =>
  "script-src 'self'; object-src 'none'; base-uri 'self'; frame-ancestors " +
  ["'self'", process.env.EXPO_PUBLIC_FRAME_HOST_ORIGIN, process.env.EXPO_PUBLIC_DESIGNER_ORIGIN]
    .filter(Boolean)
    .join(' ')

const decoded = (name: string) => {
  try {
    return decodeURIComponent(name)
  } catch {
    return ''
  }
}

/** Sends a file below `folder`; false when there is none. */
export function sendFile(folder: string, name: string, response: ServerResponse, headers = {}) {
  const file = path.join(folder, decoded(name))
  if (!file.startsWith(folder + path.sep) || !fs.existsSync(file) || !fs.statSync(file).isFile()) return false
  response.writeHead(200, {
    'Content-Type': types[path.extname(file)] ?? 'application/octet-stream',
    'Cache-Control': 'no-cache',
    'X-Content-Type-Options': 'nosniff',
    ...(file.endsWith('.html') && { 'Content-Security-Policy': pagePolicy() }),
    ...headers,
  })
  fs.createReadStream(file).pipe(response)
  return true
}

const publicFolder = path.resolve(__dirname, '..', 'public')

/** The stand-in back ends as a middleware: the page, the API and the pictures come from one origin. */
export function mockServerMiddleware() {
  const backend = createBackend()
  return async (request: IncomingMessage, response: ServerResponse, next: () => void) => {
    hearLanguage(backend, request)
    const [pathname, query = ''] = (request.url ?? '/').split(/\?(.*)/s)
    // Each page that is opened may have another language.
    if (request.headers.accept?.startsWith('text/html') && pathname.startsWith('/apph5'))
      response.setHeader('Set-Cookie', `visit=${Date.now()}; Path=/`)
    // As any web server with the page's files has to: payment services may send members back by POST.
    if (request.method === 'POST' && /^\/(apph5|h5\/static)\//.test(pathname)) {
      response.writeHead(303, { Location: `?${query}` }).end()
      return
    }
    if (
      /^\/apph5\/(assets|static)\//.test(pathname) &&
      sendFile(publicFolder, pathname.slice('/apph5/'.length), response)
    )
      return
    if (pathname.startsWith('/h5/static/') && sendFile(publicFolder, pathname.slice('/h5/'.length), response))
      return
    // Invitations lead to the service's own site, which the page has to stand in for. Those of phones have two slashes.
    if (/^\/h5\/+pages\//.test(pathname)) {
      response.writeHead(302, { Location: '/apph5/' }).end()
      return
    }
    if (
      pathname.startsWith('/storage/app/') &&
      sendFile(publicFolder, pathname.slice(1), response, { 'Access-Control-Allow-Origin': '*' })
    )
      return
    try {
      if (await control(backend, request, response)) return
      if (await answer(backend, request, response)) return
    } catch {
      // A client that gives up while it still sends must not end the server for all.
      response.destroy()
      return
    }
    next()
  }
}
