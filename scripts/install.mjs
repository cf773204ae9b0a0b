// Makes a fresh clone ready: packages, and with --browser a Chromium for the browser tests.
import { spawnSync } from 'node:child_process'
import fs from 'node:fs'
import path from 'node:path'

const root = path.resolve(import.meta.dirname ?? path.dirname(new URL(import.meta.url).pathname), '..')
const run = (command, args) => spawnSync(command, args, { cwd: root, stdio: 'inherit' }).status === 0

/** Versions by folder, as a lock file names them; npm keeps one of what is really installed. */
const versions = (file) => {
  if (!fs.existsSync(file)) return {}
  const { packages } = JSON.parse(fs.readFileSync(file, 'utf8'))
  return Object.fromEntries(Object.entries(packages).map(([folder, { version }]) => [folder, version]))
}
const wanted = JSON.parse(fs.readFileSync(path.join(root, 'package-lock.json'), 'utf8')).packages
const installed = versions(path.join(root, 'node_modules', '.package-lock.json'))
const isMissing = ([folder, { version, optional, peer }]) =>
  folder && !optional && !peer && installed[folder] !== version
if (Object.entries(wanted).some(isMissing)) {
  console.log('Installing packages…')
  if (!run('npm', ['ci', '--no-audit', '--no-fund'])) process.exit(1)
}

const onPath = (name) => spawnSync('which', [name], { encoding: 'utf8' }).stdout?.trim()
const hasBrowser = () =>
  process.env.CHROME_PATH ||
  ['chromium', 'chromium-browser', 'google-chrome', 'google-chrome-stable'].some(onPath)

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
