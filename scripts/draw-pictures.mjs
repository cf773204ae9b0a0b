// Draws the images of the app in the colours of the theme. Also writes src/config/imageSources.ts, by which native apps
// find them.
//
//   node scripts/draw-pictures.mjs            all images
//   node scripts/draw-pictures.mjs empty      only files with "empty" in their path
//
// Images that this script has not drawn are kept. To have one of them drawn, delete its file first.
//
// Needs Chromium or Chrome (in PATH or CHROME_PATH). If pngquant is installed, the files are much smaller.
// The drawings are in scripts/pictures/, the names and files of the images in src/config/imageFiles.json.
import { spawnSync } from 'node:child_process'
import { createHash } from 'node:crypto'
import fs from 'node:fs'
import os from 'node:os'
import path from 'node:path'

import { chromium } from 'playwright-core'
import { tsImport } from 'tsx/esm/api'

import { findBrowser, noBrowser, onPath } from './browser.mjs'
import { drawings } from './pictures/drawings.mjs'

const root = path.resolve(path.dirname(new URL(import.meta.url).pathname), '..')
const inRoot = (...parts) => path.join(root, ...parts)
const only = process.argv[2] ?? ''

const { base: theme } = await tsImport('../src/config/theme.ts', import.meta.url)
const files = JSON.parse(fs.readFileSync(inRoot('src/config/imageFiles.json'), 'utf8'))
const pictures = drawings(theme)

const missing = Object.values(files).filter((file) => !pictures[`public${file}`])
if (missing.length) throw new Error(`No drawing for ${missing.join(', ')}`)

/** Hashes of the files that this script has drawn. Files with another hash are the tenant's own images. */
const recordFile = inRoot('scripts/pictures/drawn.json')
const record = JSON.parse(fs.readFileSync(recordFile, 'utf8'))
const digest = (file) =>
  createHash('sha256')
    .update(fs.readFileSync(inRoot(file)))
    .digest('hex')
    .slice(0, 16)
const isOwn = (file) => fs.existsSync(inRoot(file)) && digest(file) !== record[file]

const wanted = Object.keys(pictures).filter((file) => file.includes(only))
const kept = wanted.filter(isOwn)

const executablePath = findBrowser()
if (!executablePath) throw new Error(noBrowser)
const browser = await chromium.launch({ executablePath, args: ['--no-sandbox'] })
const pages = new Map()

/** Returns a browser page for a scale: 3 pixels per point, or 1 for images whose size is in pixels. */
async function pageAt(scale) {
  if (!pages.has(scale)) pages.set(scale, await browser.newPage({ deviceScaleFactor: scale }))
  return pages.get(scale)
}

// Draws into a temporary folder first, so that an error leaves the present images unchanged.
const desk = fs.mkdtempSync(path.join(os.tmpdir(), 'pictures-'))
const onDesk = (file) => path.join(desk, file)
const drawn = wanted.filter((file) => !kept.includes(file))
const shrinkable = []
for (const file of drawn) {
  const { width, height, body, scale = 3 } = pictures[file]
  const page = await pageAt(scale)
  await page.setViewportSize({ width: Math.ceil(width), height: Math.ceil(height) })
  await page.setContent(
    `<style>*{margin:0}svg{display:block}</style>` +
      `<svg xmlns="http://www.w3.org/2000/svg" width="${width}" height="${height}" viewBox="0 0 ${width} ${height}">${body}</svg>`,
  )
  fs.mkdirSync(path.dirname(onDesk(file)), { recursive: true })
  const jpeg = file.endsWith('.jpg')
  await page.screenshot({
    path: onDesk(file),
    ...(jpeg ? { type: 'jpeg', quality: 90 } : { type: 'png', omitBackground: true }),
  })
  if (!jpeg && !file.startsWith('assets/')) shrinkable.push(onDesk(file))
}
await browser.close()

if (!onPath('pngquant')) console.warn('pngquant is not installed: the files stay large.')
else if (shrinkable.length) {
  const options = [
    '--force',
    '--ext',
    '.png',
    '--skip-if-larger',
    '--strip',
    '--speed',
    '1',
    '--quality',
    '80-100',
  ]
  const done = spawnSync('pngquant', [...options, '--', ...shrinkable], { encoding: 'utf8' })
  // 98 and 99: a file was left as it is, since it would have become larger or lost too much quality.
  if (![0, 98, 99].includes(done.status)) throw new Error(`pngquant failed: ${done.stderr}`)
}

for (const file of drawn) {
  fs.cpSync(onDesk(file), inRoot(file))
  record[file] = digest(file)
}
fs.writeFileSync(recordFile, `${JSON.stringify(record, null, 2)}\n`)
fs.rmSync(desk, { recursive: true })

const rows = Object.entries(files).map(([name, file]) => {
  const key = /^[a-z]\w*$/i.test(name) ? name : `'${name}'`
  return `  ${key}: require('../../public${file}'),`
})
fs.writeFileSync(
  inRoot('src/config/imageSources.ts'),
  `// Written by scripts/draw-pictures.mjs from imageFiles.json: bundlers of phones need each path spelled out.
import type { ImageSourcePropType } from 'react-native'

import type imageFiles from './imageFiles.json'

export type ImageName = keyof typeof imageFiles

export const imageSources: Record<ImageName, ImageSourcePropType> = {
${rows.join('\n')}
}
`,
)

const sizes = [...new Set(Object.values(files))].map((file) => fs.statSync(inRoot('public', file)).size)
console.log(`${sizes.length} pictures, ${Math.round(sizes.reduce((sum, size) => sum + size, 0) / 1024)} KB`)
if (kept.length) console.log(`Left as they are, since they were not drawn here:\n  ${kept.join('\n  ')}`)
