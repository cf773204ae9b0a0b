// Building blocks of the images. All lengths are in points of the finished image.
import fs from 'node:fs'
import path from 'node:path'

const sources = new Map()

/** Reads an icon of an icon set: "lucide/truck" is the file lucide/truck.svg in this folder. */
function source(name) {
  if (!sources.has(name)) {
    const svg = fs.readFileSync(path.join(import.meta.dirname, `${name}.svg`), 'utf8')
    const [, head, body] = svg.match(/<svg([^>]*)>([\s\S]*)<\/svg>/)
    const read = (attribute) => head.match(new RegExp(`\\b${attribute}="([^"]*)"`))?.[1]
    sources.set(name, { box: read('viewBox'), outlined: read('stroke') === 'currentColor', body })
  }
  return sources.get(name)
}

/** Places an icon in an image. `tint` is the opacity with which an outlined icon is filled. */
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

/** An image: its size on the screen and its SVG content. */
export const picture = (width, height, body) => ({ width, height, body })

export const icon = (name, colour, { size = 24, ...rest } = {}) =>
  picture(size, size, put(name, { size, colour, ...rest }))

/**
 * A linear gradient. Returns its definition and the `fill` that refers to it. An image can only contain one gradient.
 */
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

/** Clips the content of a card to its rounded corners. */
export const rounded = (width, height, radius, content) =>
  `<clipPath id="card">${rect(0, 0, width, height, radius, '#000')}</clipPath><g clip-path="url(#card)">${content}</g>`

/** The logo of a shop or a payment service: white on a rounded tile in the colour of the service. */
export function tile(name, colour, { size = 40, part = 0.6, mark = '#fff', height = 1 } = {}) {
  const width = size * part
  const tall = width * height
  const at = { x: (size - width) / 2, y: (size - tall) / 2, width, height: tall }
  return picture(size, size, rect(0, 0, size, size, size * 0.24, colour) + put(name, { ...at, colour: mark }))
}

/** A white icon on a round badge. */
export const badge = (name, colour, { size = 24, part = 0.6, mark = '#fff' } = {}) =>
  picture(
    size,
    size,
    circle(size / 2, size / 2, size / 2, colour) +
      put(name, { x: (size * (1 - part)) / 2, y: (size * (1 - part)) / 2, size: size * part, colour: mark }),
  )

/** Mixes two hex colours. `share` is the proportion of the second one. */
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
