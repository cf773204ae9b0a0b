/*
 * Draws two page headers, an avatar and a banner in the theme's colours. The result goes by file
 * name, and drawings.mjs puts it in public/assets/designs. The headers and the banner are layered
 * in the same order: background, glow, dotted route, then plane and parcels, so that the route
 * ends behind the plane.
 */
import { circle, gradient, mix, picture, put, rect, trace } from './shapes.mjs'

// Images for the shop's page designs. They contain no text: texts are elements of the design and can be translated.

const glow = (x, y, radius, opacity) =>
  circle(x, y, radius, '#fff', `opacity="${opacity}"`) +
  circle(x, y, radius * 0.62, '#fff', `opacity="${opacity}"`)

const route = (d, colour, opacity) =>
  trace(
    d,
    'none',
    `stroke="${colour}" stroke-opacity="${opacity}" stroke-width="2" stroke-dasharray="1 7" stroke-linecap="round"`,
  )

/** A smiling parcel, `size` points wide. */
function parcel(x, y, size, accent, warm, turn = 0) {
  const pen = `stroke="${mix(accent, '#000000', 0.12)}" stroke-width="2" stroke-linejoin="round" stroke-linecap="round"`
  // Drawn on a grid of 60 by 52 and then scaled by size / 60, so a size of 36 also thins the pen
  // from 2 to 1.2. The parcel turns round its top left corner, not its centre, so another turn
  // also shifts it.
  const body =
    rect(0, 0, 60, 52, 6, '#ffffff', pen) +
    rect(23, 1, 14, 16, 0, mix(warm, '#ffffff', 0.35)) +
    circle(21, 30, 2.2, mix(accent, '#000000', 0.12)) +
    circle(39, 30, 2.2, mix(accent, '#000000', 0.12)) +
    trace('M26 35q4 4.500 8 0', 'none', pen)
  return `<g transform="translate(${x} ${y}) rotate(${turn}) scale(${size / 60})">${body}</g>`
}

function top(theme) {
  const accent = theme.themeDarkActiveColor
  // Ends in a fixed colour, so the theme's background colour doesn't reach this picture, unlike
  // the one for the sign-in.
  const [definition, fill] = gradient(mix(accent, '#ffffff', 0.82), '#F4F6FB', { across: 0 })
  return picture(
    375,
    110,
    definition +
      rect(0, 0, 375, 110, 0, fill) +
      glow(330, 10, 90, 0.3) +
      route('M214 58C250 10 290 66 338 26', accent, 0.35) +
      put('lucide/plane', { x: 330, y: 8, size: 24, colour: accent, tint: 0.15 }),
  )
}

/** The sign-in card covers everything below 175 points. */
function loginTop(theme) {
  const accent = theme.themeDarkActiveColor
  const [definition, fill] = gradient(mix(accent, '#ffffff', 0.78), theme.themeBgColor, { across: 0 })
  // Both parcels end above 150, clear of the card. The smaller one overlaps the larger one and
  // comes later, so that it is in front.
  return picture(
    375,
    200,
    definition +
      rect(0, 0, 375, 200, 0, fill) +
      glow(320, 60, 120, 0.3) +
      route('M196 62C226 20 262 74 300 38', accent, 0.35) +
      put('lucide/plane', { x: 296, y: 18, size: 26, colour: accent, tint: 0.15 }) +
      parcel(262, 88, 62, accent, theme.themeDarkActiveColor4, -6) +
      parcel(318, 108, 38, accent, theme.themeDarkActiveColor4, 8),
  )
}

/**
 * Here `more` is a function, not a string: it gets the warm colour and returns the parts that go
 * on top.
 */
function banner(from, to, warm, more) {
  const [definition, fill] = gradient(from, to)
  return picture(351, 120, definition + rect(0, 0, 351, 120, 0, fill) + glow(300, 24, 100, 0.09) + more(warm))
}

const avatar = (accent) =>
  picture(
    56,
    56,
    rect(0, 0, 56, 56, 0, mix(accent, '#ffffff', 0.72)) +
      circle(28, 23, 10, '#ffffff') +
      trace('M8 56c0-14 8-21 20-21s20 7 20 21z', '#ffffff'),
  )

export function designs(theme) {
  const accent = theme.themeDarkActiveColor
  const warm = theme.themeDarkActiveColor4
  return {
    'home-top.png': top(theme),
    'login-top.png': loginTop(theme),
    'avatar.png': avatar(accent),
    'first-shipment.png': banner(
      mix(accent, '#ffffff', 0.08),
      mix(accent, '#9db8ff', 0.5),
      warm,
      (colour) =>
        route('M150 100C200 96 214 40 262 36', '#ffffff', 0.6) +
        put('lucide/plane', { x: 258, y: 16, size: 26, colour: '#ffffff', tint: 0.25 }) +
        parcel(252, 54, 58, accent, colour, -6) +
        parcel(304, 72, 36, accent, colour, 8),
    ),
  }
}
