import { spawnSync } from 'node:child_process'

export const onPath = (name) => spawnSync('which', [name], { encoding: 'utf8' }).stdout?.trim()

/** The browser that runs the tests and draws the pictures. */
export const findBrowser = () =>
  process.env.CHROME_PATH ||
  ['chromium', 'chromium-browser', 'google-chrome', 'google-chrome-stable'].map(onPath).find(Boolean)

export const noBrowser = 'No Chromium or Chrome found. Install one, or name it in CHROME_PATH.'

/** The engine of iPhones' browsers, with a screen for it. */
export const findWebKit = () => onPath('xvfb-run') && onPath('WebKitWebDriver')

export const noWebKit = 'No WebKit found; its test is skipped. Debian has it in webkit2gtk-driver and xvfb.'
