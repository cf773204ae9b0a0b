import fs from 'node:fs'
import type { IncomingMessage, ServerResponse } from 'node:http'
import path from 'node:path'

import { handleRequest, createBackend, rememberLanguage } from './handleRequest'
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

/** Only the web app's own scripts may run, and only its host app and the page designer may embed it. */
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

/** Sends a file below `folder`. Returns `false` if there is none. */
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

/** The mock server as a middleware, so that web app, back ends and images have the same origin. */
export function mockServerMiddleware() {
  const backend = createBackend()
  return async (request: IncomingMessage, response: ServerResponse, next: () => void) => {
    rememberLanguage(backend, request)
    const [pathname, query = ''] = (request.url ?? '/').split(/\?(.*)/s)
    // Gives the visitor a new id each time the web app is loaded, since its language may have changed.
    if (request.headers.accept?.startsWith('text/html') && pathname.startsWith('/apph5'))
      response.setHeader('Set-Cookie', `visit=${Date.now()}; Path=/`)
    // Payment providers may return members by POST. Every web server that serves the web app needs this redirect.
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
    // Invitation links lead to the service's website, which is replaced by the web app here. Links from native apps
    // contain two slashes.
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
      if (await handleRequest(backend, request, response)) return
    } catch {
      // An aborted request must not stop the server.
      response.destroy()
      return
    }
    next()
  }
}
