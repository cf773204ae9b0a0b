// Runs all checks: types, lint, formatting, unit tests, the builds for web, Android and iOS, and the end-to-end tests.
import { spawn } from 'node:child_process'
import fs from 'node:fs'
import os from 'node:os'

const env = { ...process.env, CI: '1', EXPO_NO_TELEMETRY: '1', EXPO_OFFLINE: '1', FORCE_COLOR: '0' }

/**
 * Runs a command and prints its output at the end, so that parallel steps stay readable. `read` is called with the
 * output.
 */
function step(name, command, read) {
  const startedAt = Date.now()
  return new Promise((resolve) => {
    const child = spawn(command, {
      shell: true,
      env,
      stdio: ['ignore', 'pipe', 'pipe'],
    })
    let output = ''
    child.stdout.on('data', (text) => (output += text))
    child.stderr.on('data', (text) => (output += text))
    child.on('close', (code) => {
      console.log(
        `\n=== ${name}: ${code === 0 ? 'ok' : 'FAILED'} (${Math.round((Date.now() - startedAt) / 1000)} s)`,
      )
      console.log(code === 0 ? output.trim().split('\n').slice(-12).join('\n') : output.trim())
      read?.(output)
      resolve(code === 0)
    })
  })
}

async function checkCode() {
  const done = [
    await step('types (native)', 'npx tsc --noEmit -p .'),
    // The web app is checked separately, since some of its imports resolve to other files (`.web.ts`).
    await step('types (web)', 'npx tsc --noEmit -p tsconfig.page.json'),
    await step('lint', 'npx eslint . --max-warnings 0'),
    await step('format', 'npx prettier --check .'),
  ]
  return done.every(Boolean)
}
const code = checkCode()
const unitTests = step('unit and component tests', 'npx jest --ci --maxWorkers 3')
const webBuild = step('web build', 'node scripts/build-web.mjs')
// Starts after the web build, since each bundler needs several cores and 1 to 2 GB of memory.
const nativeBuilds = webBuild.then(async () => {
  const ok = await step(
    'Android and iOS builds',
    'npx expo export -p android -p ios --output-dir dist-phones',
  )
  fs.rmSync('dist-phones', { recursive: true, force: true })
  return ok
})

const testCommand = (files, concurrency) =>
  `npx tsx --test --test-reporter tap --test-force-exit --test-timeout 180000 --test-concurrency ${concurrency} ${files}`

/** On a busy machine, tests may time out when they run in parallel: files that fail are repeated one by one. */
async function runEndToEndTests() {
  const failed = new Set()
  const collectFailed = (output) => {
    // The `tap` reporter prints the file of a failed test as `location`. Windows: with escaped backslashes.
    for (const [, name] of output.matchAll(/location: .*?e2e[\\/]+([\w.]+\.test\.ts)/g))
      failed.add(`e2e/${name}`)
  }
  const concurrency = Math.max(2, os.availableParallelism() - 2)
  if (await step('end-to-end tests', testCommand('e2e/*.test.ts', concurrency), collectFailed)) return true
  return failed.size > 0 && step('failed end-to-end tests, one by one', testCommand([...failed].join(' '), 1))
}

// Starts after the web build, which the tests open, and after the unit tests, which leave little CPU time to others.
const endToEndTests = Promise.all([webBuild, unitTests]).then(
  (done) => done.every(Boolean) && runEndToEndTests(),
)

const results = await Promise.all([code, unitTests, webBuild, nativeBuilds, endToEndTests])
process.exit(results.every(Boolean) ? 0 : 1)
