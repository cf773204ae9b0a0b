// The parts that the pictures are put together from. Every length is in points of the finished picture.
import fs from 'node:fs'
import path from 'node:path'

const folder = path.dirname(new URL(import.meta.url).pathname)
const sources = new Map()

/** Reads one drawing of an icon set: 'lucide/truck' is the file lucide/truck.svg beside this one. */
function source(name) {
  if (!sources.has(name)) {
    const svg = fs.readFileSync(path.join(folder, `${name}.svg`), 'utf8')
    const [, head, body] = svg.match(/<svg([^>]*)>([\s\S]*)<\/svg>/)
    const read = (attribute) => head.match(new RegExp(`\\b${attribute}="([^"]*)"`))?.[1]
    sources.set(name, { box: read('viewBox'), outlined: read('stroke') === 'currentColor', body })
  }
  return sources.get(name)
}

/** One icon of a set in a square; `tint` fills an outlined one with a breath of its colour. */
export function put(
  name,
  { x = 0, y = 0, size = 24, width = size, height = size, colour, tint = 0, line = 2 },
) {
  const { box, outlined, body } = source(name)
  const paint = outlined
    ? `fill="${tint ? colour : 'none'}" fill-opacity="${tint}" stroke="${colour}" stroke-width="${line}" stroke-linecap="round" stroke-linejoin="round"`
    : `fill="${colour}"`
  return `<svg x="${x}" y="${y}" width="${width}" height="${height}" viewBox="${box}" ${paint} color="${colour}">${body}</svg>`
}

/** A finished picture: its size on screen and what is in it. */
export const picture = (width, height, body) => ({ width, height, body })

export const icon = (name, colour, { size = 24, ...rest } = {}) =>
  picture(size, size, put(name, { size, colour, ...rest }))

/** A straight colour run; gives the definition and the paint that refers to it. One for each picture. */
export function gradient(from, to, { across = 1 } = {}) {
  const stops = `<stop stop-color="${from}"/><stop offset="1" stop-color="${to}"/>`
  return [
    `<linearGradient id="run" x1="0" y1="0" x2="${across}" y2="1">${stops}</linearGradient>`,
    'url(#run)',
  ]
}

export const rect = (x, y, width, height, radius, fill, more = '') =>
  `<rect x="${x}" y="${y}" width="${width}" height="${height}" rx="${radius}" fill="${fill}" ${more}/>`
export const circle = (x, y, radius, fill, more = '') =>
  `<circle cx="${x}" cy="${y}" r="${radius}" fill="${fill}" ${more}/>`
export const trace = (d, fill = 'none', more = '') => `<path d="${d}" fill="${fill}" ${more}/>`

/** Cuts the corners of whatever lies on a card. */
export const rounded = (width, height, radius, content) =>
  `<clipPath id="card">${rect(0, 0, width, height, radius, '#000')}</clipPath><g clip-path="url(#card)">${content}</g>`

/** The mark of a shop or a payment service: white on a rounded tile of the service's colour. */
export function tile(name, colour, { size = 40, part = 0.6, mark = '#fff', height = 1 } = {}) {
  const width = size * part
  const tall = width * height
  const at = { x: (size - width) / 2, y: (size - tall) / 2, width, height: tall }
  return picture(size, size, rect(0, 0, size, size, size * 0.24, colour) + put(name, { ...at, colour: mark }))
}

/** A round badge with a white icon. */
export const badge = (name, colour, { size = 24, part = 0.6, mark = '#fff' } = {}) =>
  picture(
    size,
    size,
    circle(size / 2, size / 2, size / 2, colour) +
      put(name, { x: (size * (1 - part)) / 2, y: (size * (1 - part)) / 2, size: size * part, colour: mark }),
  )

/** Mixes two colours; `share` is the part of the second. */
export function mix(first, second, share) {
  const parts = (colour) => {
    const hex = colour.slice(1)
    const full = hex.length === 3 ? [...hex].map((digit) => digit + digit).join('') : hex
    return [0, 2, 4].map((at) => parseInt(full.slice(at, at + 2), 16))
  }
  const [a, b] = [parts(first), parts(second)]
  return `#${a
    .map((value, at) =>
      Math.round(value + (b[at] - value) * share)
        .toString(16)
        .padStart(2, '0'),
    )
    .join('')}`
}
