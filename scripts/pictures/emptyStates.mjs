/*
 * Draws the images as an object from file name to drawing, which drawings.mjs places in
 * public/assets/theme/empty. A palette turns two colours into the set that the helpers take as
 * their first argument, so the same drawing can be made in several colourings. The helpers return
 * strings of SVG, and scene puts the object of each image in front of the shared background.
 */
import { circle, mix, trace, picture, rect } from './shapes.mjs'

// Images for empty lists, all in one style: a smiling everyday object in front of a soft cloud.

const width = 175
/**
 * The shapes have fixed coordinates for this size, with 87.5 as the horizontal centre, so changing
 * it doesn't move them.
 */
const height = 130

function palette(accent, warm) {
  const light = (share) => mix(accent, '#ffffff', share)
  return {
    line: light(0.15),
    body: '#ffffff',
    soft: light(0.8),
    cloud: light(0.92),
    mid: light(0.55),
    warm,
    warmSoft: mix(warm, '#ffffff', 0.55),
  }
}

const pen = (c, more = '') =>
  `stroke="${c.line}" stroke-width="2" stroke-linecap="round" stroke-linejoin="round" ${more}`
const stroke = (c, d) => trace(d, 'none', pen(c))
const shape = (c, d, fill = c.body) => trace(d, fill, pen(c))
const box = (c, x, y, w, h, radius, fill = c.body) => rect(x, y, w, h, radius, fill, pen(c))

/**
 * The distance `wide` moves only the eyes. The mouth stays 8 wide, so small heads need a smaller
 * distance, such as 12 × 0.4 = 4.8 in people.
 */
const face = (c, x, y, wide = 9) =>
  circle(x - wide, y, 1.8, c.line) +
  circle(x + wide, y, 1.8, c.line) +
  stroke(c, `M${x - 4} ${y + 3.5}q4 4.5 8 0`)

const sparkle = (c, x, y, size = 4) =>
  trace(
    `M${x - size} ${y}h${size * 2}M${x} ${y - size}v${size * 2}`,
    'none',
    `stroke="${c.warm}" stroke-width="2" stroke-linecap="round"`,
  )

/**
 * The content comes last and covers the rest. Objects stand at about 111, within the shadow, which
 * spans 108 to 118. Passing sparkles replaces both defaults, while the two dots stay. The image
 * empty-card.png moves the left sparkle, which would otherwise touch the handle that starts at 36,
 * 40.
 */
const scene = (
  c,
  content,
  sparkles = [
    [34, 38],
    [146, 30],
  ],
) =>
  picture(
    width,
    height,
    trace(
      'M30 96c-16-6-18-30 0-38 2-22 28-34 46-22 16-18 52-14 60 10 22-2 32 22 20 38-4 6-10 10-16 12z',
      c.cloud,
    ) +
      `<ellipse cx="87.5" cy="113" rx="50" ry="5" fill="${c.soft}"/>` +
      sparkles.map(([x, y]) => sparkle(c, x, y)).join('') +
      circle(140, 46, 2.5, c.mid) +
      circle(28, 52, 2.5, c.mid) +
      content,
  )

/**
 * The flaps meet at 87.5 and come before the box, whose upper line covers their lower edges. The
 * tape starts at 63, where that line ends.
 */
const openParcel = (c) =>
  shape(c, 'M58 62 46 48h32l9.5 14z', c.warmSoft) +
  shape(c, 'M117 62l12-14H97l-9.5 14z', c.warmSoft) +
  box(c, 58, 62, 59, 48, 5) +
  rect(81, 63, 13, 13, 0, c.warmSoft) +
  face(c, 87.5, 90)

const people = (c) => {
  // The shoulders stand on 111 and depend on the size, not on y: a size of 12 makes them 36 wide
  // and starts them at 111 - 22.8 = 88.2, just below a head that ends at 74 + 12 = 86. Changing y
  // alone moves only the head. The size has to be positive, since the path puts minus signs in
  // front of it.
  const person = (x, y, size, fill) =>
    shape(
      c,
      `M${x - size * 1.5} 111c0-${size * 1.5} ${size * 0.5}-${size * 1.9} ${size * 1.5}-${size * 1.9}s${size * 1.5} ${size * 0.4} ${size * 1.5} ${size * 1.9}z`,
      fill,
    ) +
    circle(x, y, size, c.body, pen(c)) +
    face(c, x, y, size * 0.4)
  // The middle figure overlaps both others, on the left from 62 to 72, and comes last to be in
  // front.
  return person(54, 74, 12, c.soft) + person(121, 74, 12, c.soft) + person(87.5, 62, 17, c.warmSoft)
}

export function emptyStates(theme) {
  const blue = palette(theme.themeDarkActiveColor, theme.themeDarkActiveColor4)
  const red = palette(theme.mallColor, theme.themeDarkActiveColor4)
  const grey = palette('#8b919e', '#b9bdc6')

  // The order within a sum is the depth: in invate.png, the front of the envelope comes after the
  // card and hides its lower part. Lists of shapes are joined with an empty string, since adding
  // an array to a string would put commas into the SVG.
  return {
    'default.png': scene(blue, openParcel(blue)),
    'gray.png': scene(grey, openParcel(grey)),
    'fans.png': scene(blue, people(blue)),
    'fans_red.png': scene(red, people(red)),
    'goods.png': scene(
      blue,
      stroke(blue, 'M72 60V48a15.5 15.5 0 0 1 31 0v12') +
        shape(blue, 'M59 56h57l6 50a4 4 0 0 1-4 5H57a4 4 0 0 1-4-5z') +
        trace('M59.5 57h56l1.2 10H58.300z', blue.warmSoft) +
        face(blue, 87.5, 84),
    ),
    'order.png': scene(
      blue,
      box(blue, 57, 34, 61, 77, 7) +
        box(blue, 73, 28, 29, 13, 5, blue.warmSoft) +
        face(blue, 87.5, 58) +
        stroke(blue, 'M70 78h5M82 78h23M70 88h5M82 88h23M70 98h5M82 98h14'),
    ),
    'express.png': scene(
      blue,
      box(blue, 44, 52, 58, 46, 5) +
        rect(66, 53, 12, 12, 0, blue.warmSoft) +
        face(blue, 72, 78) +
        shape(blue, 'M102 66h17a4 4 0 0 1 3.5 2L132 82v13a3 3 0 0 1-3 3h-27z', blue.soft) +
        shape(blue, 'M109 73h8.500l6 9H109z') +
        [62, 116]
          .map((x) => circle(x, 101, 9, blue.body, pen(blue)) + circle(x, 101, 3, blue.line))
          .join('') +
        stroke(blue, 'M22 68h14M16 80h20M26 92h10'),
    ),
    'detail.png': scene(
      blue,
      shape(blue, 'M58 30h39l18 18v58a5 5 0 0 1-5 5H58a5 5 0 0 1-5-5V35a5 5 0 0 1 5-5z') +
        shape(blue, 'M97 30v13a5 5 0 0 0 5 5h13z', blue.soft) +
        stroke(blue, 'M64 46h20M64 57h34M64 68h16M64 79h10') +
        stroke(blue, 'm120 104 11 11') +
        circle(107, 90, 18, blue.warmSoft, pen(blue)) +
        face(blue, 107, 88, 7),
    ),
    'content.png': scene(
      blue,
      shape(blue, 'M88 41c-10-8-26-9-42-7v64c16-2 32-1 42 7 10-8 26-9 42-7V34c-16-2-32-1-42 7z') +
        stroke(blue, 'M88 41v64') +
        stroke(blue, 'M56 50q11-1 22 3M56 62q11-1 22 3M56 74q11-1 22 3') +
        trace('M112 33.500v20l6-4.5 6 4.500V33z', blue.warm) +
        face(blue, 109, 72, 8),
    ),
    'addr.png': scene(
      blue,
      shape(blue, 'M42 74 70 64l35 10 28-10v38l-28 10-35-10-28 10z') +
        trace('M71 65.5 104 75v35.500L71 101z', blue.soft) +
        stroke(blue, 'M70 64v38M105 74v38') +
        shape(blue, 'M87.5 92C78 80 66 67 66 52a21.5 21.5 0 0 1 43 0c0 15-12 28-21.5 40z', blue.warmSoft) +
        face(blue, 87.5, 51, 8),
    ),
    'empty-card.png': scene(
      blue,
      stroke(blue, 'M36 40h10a4 4 0 0 1 4 3l11 47a5 5 0 0 0 5 4h50') +
        shape(blue, 'M53 52h73a4 4 0 0 1 4 5l-7 24a5 5 0 0 1-5 4H61z') +
        trace('M54.5 53.500h73l-2 8H56.200z', blue.warmSoft) +
        face(blue, 92, 70) +
        [70, 112].map((x) => circle(x, 104, 6.5, blue.body, pen(blue))).join(''),
      [
        [60, 30],
        [146, 30],
      ],
    ),
    'invate.png': scene(
      blue,
      shape(blue, 'M48 66 87.5 38 127 66v41a4 4 0 0 1-4 4H52a4 4 0 0 1-4-4z', blue.soft) +
        box(blue, 60, 32, 55, 56, 5) +
        face(blue, 87.5, 56) +
        shape(blue, 'M48 68l39.5 24L127 68v39a4 4 0 0 1-4 4H52a4 4 0 0 1-4-4z') +
        trace(
          'M87.5 88c-3-5.5-11-4-11 2.5 0 5 6 9 11 12.5 5-3.5 11-7.5 11-12.5 0-6.5-8-8-11-2.500z',
          blue.warm,
        ),
    ),
  }
}
