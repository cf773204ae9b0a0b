import http from 'node:http'

interface Reply {
  status?: number
  headers?: Record<string, string>
  body?: unknown
  /** Closes the connection after the request has arrived. */
  lost?: boolean
  /** Called between request and response. */
  meanwhile?: () => void
}

interface ReceivedCall {
  path: string
  headers: http.IncomingHttpHeaders
  body: any
}

function readBody(text: string) {
  try {
    return JSON.parse(text)
  } catch {
    return text
  }
}

/** A back end for tests: records requests, and returns the prepared responses or `{ success: true }`. */
export async function startTestBackend() {
  const calls: ReceivedCall[] = []
  const prepared: { path: string; reply: Reply }[] = []

  const server = http.createServer(async (request, response) => {
    const parts: Buffer[] = []
    for await (const part of request) parts.push(part as Buffer)
    const path = request.url ?? ''
    calls.push({ path, headers: request.headers, body: readBody(Buffer.concat(parts).toString()) })
    const index = prepared.findIndex((one) => path.includes(one.path))
    const {
      status = 200,
      headers,
      body = { success: true },
      lost,
      meanwhile,
    } = index < 0 ? {} : prepared.splice(index, 1)[0].reply
    meanwhile?.()
    if (lost) return request.socket.destroy()
    response.writeHead(status, { 'Content-Type': 'application/json', ...headers })
    response.end(typeof body === 'string' ? body : JSON.stringify(body))
  })
  await new Promise<void>((resolve) => server.listen(0, resolve))

  // The Jest preset replaces `fetch` by a version that only works on devices. Tests need Node's own `fetch`.
  const runtime = globalThis as unknown as { originalfetch?: typeof fetch }
  if (runtime.originalfetch) globalThis.fetch = runtime.originalfetch

  return {
    url: `http://localhost:${(server.address() as { port: number }).port}`,
    calls,
    /** Sets the next responses to requests whose URL contains `path`. */
    reply(path: string, ...replies: Reply[]) {
      prepared.push(...replies.map((reply) => ({ path, reply })))
    },
    called: (path: string) => calls.filter((call) => call.path.includes(path)),
    reset() {
      calls.length = 0
      prepared.length = 0
    },
    stop() {
      server.closeAllConnections()
      server.close()
    },
  }
}

export type TestBackend = Awaited<ReturnType<typeof startTestBackend>>
