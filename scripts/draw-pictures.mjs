// Draws the pictures of the app in the colours of the theme, and the table through which phones find them.
//
//   node scripts/draw-pictures.mjs            everything
//   node scripts/draw-pictures.mjs empty      only files with "empty" in their path
//
// Pictures that came from elsewhere stay: whoever wants one drawn deletes it first.
//
// Needs Chromium or Chrome (on PATH or in CHROME_PATH). With pngquant on PATH the files come out much smaller.
// The drawings are in scripts/pictures/. Names and files of the registry are in src/config/imageFiles.json.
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

/** The digests of what was drawn here: any other picture is a tenant's own. */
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

/** A page for each scale: three pixels for a point, or one for the pictures that are given in pixels. */
async function pageAt(scale) {
  if (!pages.has(scale)) pages.set(scale, await browser.newPage({ deviceScaleFactor: scale }))
  return pages.get(scale)
}

// Nothing is replaced before all of them are done.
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
  // 98 and 99: a file would have grown or lost too much, and was left as it is.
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
