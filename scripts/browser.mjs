import { spawnSync } from 'node:child_process'

export const onPath = (name) => spawnSync('which', [name], { encoding: 'utf8' }).stdout?.trim()

/** Returns the path of Chromium or Chrome, which run the end-to-end tests and draw the images. */
export const findBrowser = () =>
  process.env.CHROME_PATH ||
  ['chromium', 'chromium-browser', 'google-chrome', 'google-chrome-stable'].map(onPath).find(Boolean)

export const noBrowser =
  'Chromium or Chrome was not found in PATH. Install it, or set CHROME_PATH to its path.'

/** Returns the path of WebKit's driver, if there is also a virtual display (`xvfb-run`) for it. */
export const findWebKit = () => onPath('xvfb-run') && onPath('WebKitWebDriver')

export const noWebKit =
  'WebKit was not found: its test is skipped. On Debian, install webkit2gtk-driver and xvfb.'
