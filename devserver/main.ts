/*
 * Starts an HTTP server that offers the mock back ends and the web app at one origin. Each request
 * goes to the mock middleware first, and only what that passes on reaches the bundler, if there is
 * one, or the files of the build. Run directly, the module starts the server itself; imported, it
 * only provides `serve`.
 */
import http from 'node:http'
import path from 'node:path'
import zlib from 'node:zlib'
import fs from 'node:fs'

import { sendFile, mockServerMiddleware } from './middleware'

const buildFolder = path.resolve(__dirname, '..', 'dist')
/**
 * Keyed by file path and kept until the process ends, so a script that changes under the same name
 * needs a restart.
 */
const compressed = new Map<string, Buffer>()

/** Sends scripts compressed, like any production web server. */
function sendScript(
  folder: string,
  name: string,
  { headers }: http.IncomingMessage,
  response: http.ServerResponse,
) {
  const file = path.join(folder, name)
  // `path.join` has resolved any `..` by now. The separator keeps a sibling such as `dist2` from
  // passing as `dist`.
  if (!file.startsWith(folder + path.sep) || !fs.existsSync(file)) return false
  const isBrotli = /\bbr\b/.test(String(headers['accept-encoding'])) && fs.existsSync(`${file}.br`)
  const key = isBrotli ? `${file}.br` : file
  const bytes = compressed.get(key) ?? (isBrotli ? fs.readFileSync(key) : zlib.gzipSync(fs.readFileSync(key)))
  compressed.set(key, bytes)
  response.writeHead(200, {
    'Content-Type': 'text/javascript',
    'Content-Encoding': isBrotli ? 'br' : 'gzip',
    'Cache-Control': 'public, max-age=31536000, immutable',
  })
  response.end(bytes)
  return true
}

/** Forwards a request to a running bundler (`BUNDLER`), which can serve the web app in place of the build. */
function forward(bundler: string, request: http.IncomingMessage, response: http.ServerResponse) {
  const target = new URL(request.url ?? '/', bundler)
  const proxied = http.request(
    target.href,
    { method: request.method, headers: { ...request.headers, host: target.host } },
    (bundlerResponse) => {
      response.writeHead(bundlerResponse.statusCode ?? 502, bundlerResponse.headers)
      bundlerResponse.pipe(response)
    },
  )
  // Without this listener, a refused connection would end the process.
  proxied.on('error', () => response.writeHead(502).end('The bundler does not respond'))
  request.pipe(proxied)
}

/** Folders with files. All other paths are screens of the web app, which get index.html. */
const fileFolders = /^(_expo|assets|static)\//

/** Serves the built web app in a folder, and the mock back ends. Port 0 selects a free port. */
export function serve(
  port: number,
  folder = buildFolder,
  bundler = process.env.BUNDLER,
): Promise<{ url: string; stop: () => void }> {
  const mockServer = mockServerMiddleware()
  const server = http.createServer((request, response) =>
    mockServer(request, response, () => {
      if (bundler) return forward(bundler, request, response)
      const pathname = (request.url ?? '/').split('?')[0]
      if (pathname === '/') return response.writeHead(302, { Location: '/apph5/' }).end()
      const name = pathname.replace(/^\/apph5\//, '')
      if (name.startsWith('_expo/') && sendScript(folder, name, request, response)) return
      if (name && sendFile(folder, name, response)) return
      // `/apph5/orders/1` gets index.html, but a missing `/apph5/assets/x.png` gets a 404 instead
      // of a page.
      const isPage = pathname.startsWith('/apph5') && !fileFolders.test(name)
      if (!isPage || !sendFile(folder, 'index.html', response)) response.writeHead(404).end('Not found')
    }),
  )
  // Resolves only when the server listens, because the port chosen for 0 isn't known earlier.
  return new Promise((resolve) =>
    server.listen(port, () => {
      const { port: actualPort } = server.address() as { port: number }
      resolve({
        url: `http://localhost:${actualPort}`,
        stop: () => {
          // `close` alone would wait for connections that are still in use.
          server.closeAllConnections()
          server.close()
        },
      })
    }),
  )
}

if (require.main === module) {
  serve(Number(process.env.PORT ?? 8080)).then(({ url }) => console.log(`Web app: ${url}/apph5/`))
}
