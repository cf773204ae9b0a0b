// Installs the npm packages if any are missing, and with --browser Chromium and, on Debian, WebKit for the tests.
import { spawnSync } from 'node:child_process'
import fs from 'node:fs'
import path from 'node:path'

import { findBrowser, findWebKit, noBrowser, noWebKit, onPath } from './browser.mjs'

const root = path.resolve(import.meta.dirname ?? path.dirname(new URL(import.meta.url).pathname), '..')
// Windows: only a shell finds `npm` and `npx`.
const run = (command) => spawnSync(command, { cwd: root, stdio: 'inherit', shell: true }).status === 0

/**
 * Versions of the packages in a lock file, by folder. npm keeps such a file of the installed packages in node_modules.
 */
const versions = (file) => {
  if (!fs.existsSync(file)) return {}
  const { packages } = JSON.parse(fs.readFileSync(file, 'utf8'))
  return Object.fromEntries(Object.entries(packages).map(([folder, { version }]) => [folder, version]))
}
const required = JSON.parse(fs.readFileSync(path.join(root, 'package-lock.json'), 'utf8')).packages
const installed = versions(path.join(root, 'node_modules', '.package-lock.json'))
const isMissing = ([folder, { version, optional, peer }]) =>
  folder && !optional && !peer && installed[folder] !== version
if (Object.entries(required).some(isMissing)) {
  console.log('Installing packages…')
  // Without `--loglevel`, npm would print hundreds of warnings on Node 20.
  if (!run('npm ci --no-audit --no-fund --loglevel=error')) process.exit(1)
}

/** Installs packages of Debian or Ubuntu. Returns `false` if that isn't possible. */
function installByApt(packages) {
  const apt = process.getuid?.() === 0 ? 'apt-get' : 'sudo apt-get'
  return onPath('apt-get') && run(`${apt} update -qq`) && run(`${apt} install -y -qq ${packages}`)
}

if (process.argv.includes('--browser')) {
  if (!findBrowser()) {
    console.log('Installing Chromium for the end-to-end tests, if it is missing…')
    const isInstalled = onPath('apt-get')
      ? installByApt('chromium')
      : run('npx playwright-core install --no-shell chromium')
    if (!isInstalled) {
      console.error(noBrowser)
      process.exit(1)
    }
  }
  if (!findWebKit()) {
    console.log('Installing WebKit for the end-to-end test of iPhones…')
    if (!installByApt('webkit2gtk-driver xvfb xauth')) console.warn(noWebKit)
  }
}
