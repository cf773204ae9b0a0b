import { spawn } from 'node:child_process'
import { setTimeout as wait } from 'node:timers/promises'

import { findWebKit } from '../scripts/browser.mjs'

/** The key under which WebDriver returns the id of an element. */
const elementKey = 'element-6066-11e4-a52e-4f735466cecf'
const timeoutMs = 20_000

/** Runs in the page: returns the last visible element with this name or text, and its position. */
const findScript = `
  const isCalled = (one) => [one.ariaLabel, one.placeholder, one.textContent.trim()].includes(arguments[1])
  const found = Array.from(document.querySelectorAll(arguments[0])).findLast(
    (one) => one.getClientRects().length && isCalled(one))
  return [found, found && JSON.stringify(found.getBoundingClientRect())]`

/** Starts WebKit, the engine of all browsers on iPhones, and controls it by WebDriver. */
export async function startWebKit(port = 20_000 + (process.pid % 10_000)) {
  // `xvfb-run` provides a virtual display. `detached` starts a process group, which can be ended as a whole.
  const driver = spawn('xvfb-run', ['-a', findWebKit(), `--port=${port}`], {
    env: { ...process.env, LC_ALL: 'en_US.UTF-8', GDK_BACKEND: 'x11' },
    stdio: 'ignore',
    detached: true,
  })
  const end = () => {
    process.off('exit', end)
    process.kill(-driver.pid!)
  }
  process.on('exit', end)

  let session = ''
  async function send(command: string, body: object = {}): Promise<any> {
    const request = { method: 'POST', body: JSON.stringify(body) }
    const response = await fetch(`http://127.0.0.1:${port}/session${session}${command}`, request)
    const { value } = (await response.json()) as any
    if (!response.ok) throw new Error(`${command}: ${value.error}, ${value.message}`)
    return value
  }
  /** Retries `work` until it succeeds or times out: elements may be missing, moving or covered at first. */
  async function retry<Outcome>(work: () => Promise<Outcome>): Promise<Outcome> {
    for (const deadline = Date.now() + timeoutMs; ; await wait(100)) {
      try {
        return await work()
      } catch (error) {
        if (Date.now() > deadline) throw error
      }
    }
  }
  const run = (script: string, ...args: unknown[]) => send('/execute/sync', { script, args })
  async function find(name: string, selector = 'button, input, textarea, [role]'): Promise<string> {
    const [, before] = await run(findScript, selector, name)
    const [element, position] = await run(findScript, selector, name)
    if (!element || position !== before)
      throw new Error(`${name} ${element ? 'is still moving' : 'was not found'}`)
    return `/element/${element[elementKey]}`
  }

  const { sessionId } = await retry(() => send('', { capabilities: {} }))
  session = `/${sessionId}`
  await send('/window/rect', { width: 375, height: 812 })

  return {
    run,
    /** Opens a URL in place of the empty page of a new window, which would otherwise stay in the history. */
    open: (url: string) => run('location.replace(arguments[0])', url),
    reload: () => send('/refresh'),
    see: (name: string) => retry(() => find(name, 'body *')),
    /** Waits until an element is gone, for example the buttons of a screen that is still sliding out. */
    waitUntilGone: (name: string) =>
      retry(async () => {
        const [element] = await run(findScript, 'body *', name)
        if (element) throw new Error(`${name} is still there`)
      }),
    async press(name: string) {
      await retry(() => find(name))
      // The app may take clicks that follow too closely for a double tap.
      await wait(400)
      await retry(async () => send(`${await find(name)}/click`))
    },
    type: (name: string, text: string) => retry(async () => send(`${await find(name)}/value`, { text })),
    end,
  }
}
