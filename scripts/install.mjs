// Makes a fresh clone ready: packages, and with --browser a Chromium for the browser tests.
import { spawnSync } from 'node:child_process'
import crypto from 'node:crypto'
import fs from 'node:fs'
import path from 'node:path'

const root = path.resolve(import.meta.dirname ?? path.dirname(new URL(import.meta.url).pathname), '..')
const run = (command, args) => spawnSync(command, args, { cwd: root, stdio: 'inherit' }).status === 0

const lock = crypto.createHash('sha256').update(fs.readFileSync(path.join(root, 'package-lock.json'))).digest('hex')
const mark = path.join(root, 'node_modules', '.installed-lock')
if (!fs.existsSync(mark) || fs.readFileSync(mark, 'utf8') !== lock) {
  console.log('Installing packages…')
  if (!run('npm', ['ci', '--no-audit', '--no-fund'])) process.exit(1)
  fs.writeFileSync(mark, lock)
}

const onPath = (name) => spawnSync('which', [name], { encoding: 'utf8' }).stdout?.trim()
const hasBrowser = () =>
  process.env.CHROME_PATH || ['chromium', 'chromium-browser', 'google-chrome', 'google-chrome-stable'].some(onPath)

if (process.argv.includes('--browser') && !hasBrowser()) {
  console.log('Installing Chromium for the browser tests…')
  const sudo = process.getuid?.() === 0 ? [] : ['sudo']
  const apt = (...args) => run([...sudo, 'apt-get'][0], [...sudo, 'apt-get', ...args].slice(1))
  const installed = onPath('apt-get') && apt('update', '-qq') && apt('install', '-y', '-qq', 'chromium')
  if (!installed && !(onPath('brew') && run('brew', ['install', '--cask', 'chromium']))) {
    console.error('No Chromium or Chrome found. Install one, or name it in CHROME_PATH.')
    process.exit(1)
  }
}
