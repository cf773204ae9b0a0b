/*
 * Draws the larger theme images, such as screen headers, cards, coupons and the pictures of the
 * update dialog. The result goes by path relative to public/assets, and drawings.mjs adds that
 * folder. The helpers join SVG in painting order, so that later parts cover earlier ones, and hand
 * it to picture with the size. A gradient comes as a definition and a fill, and the definition has
 * to be in the same picture as the shape that uses the fill.
 */
import { circle, gradient, mix, trace, picture, put, rect, rounded } from './shapes.mjs'

// Backgrounds are light, so that dark text is readable on all of them.

/** Soft circles, which give a plain gradient some depth. */
const glow = (x, y, radius, opacity = 0.28) =>
  circle(x, y, radius, '#fff', `opacity="${opacity}"`) +
  circle(x, y, radius * 0.62, '#fff', `opacity="${opacity}"`)

/** A gradient from a tint of the colour to the background colour of the screens. */
function header(theme, width, height, colour, more = '') {
  const [definition, fill] = gradient(mix(colour, '#ffffff', 0.72), theme.themeBgColor, { across: 0 })
  return picture(width, height, definition + rect(0, 0, width, height, 0, fill) + more)
}

/**
 * The gradient and the extras go through rounded together, while the definition stays outside. The
 * extras must be a string, even if empty, since undefined would end up in the SVG as a word.
 */
function card(width, height, from, to, more) {
  const [definition, fill] = gradient(from, to)
  return picture(
    width,
    height,
    definition + rounded(width, height, 12, rect(0, 0, width, height, 0, fill) + more),
  )
}

/** A coupon, with notches at the top and at the bottom where its stub would be torn off. */
function ticket(width, height, tear, colour, stub) {
  // Corner radius. Together with the notch it limits tear to between 19 and width - 19; beyond
  // that, a notch would run into a corner.
  const r = 12
  const notch = 7
  // The path runs clockwise from the top left, half a unit inside the edge so that its line isn't
  // cut off. Each notch is a half circle that the sweep flag 0 bends inwards. With a tear of 112,
  // the top edge stops at 105 and goes on at 119.
  const outline =
    `M${r} .5H${tear - notch}a${notch} ${notch} 0 0 0 ${notch * 2} 0H${width - r}a${r} ${r} 0 0 1 ${r - 0.5} ${r}V${height - r}` +
    `a${r} ${r} 0 0 1-${r - 0.5} ${r - 0.5}H${tear + notch}a${notch} ${notch} 0 0 0-${notch * 2} 0H${r}a${r} ${r} 0 0 1-${r - 0.5}-${r - 0.5}V${r}A${r} ${r} 0 0 1 ${r} .5z`
  const [definition, fill] = gradient(mix(colour, '#ffffff', 0.9), mix(colour, '#ffffff', 0.76))
  // White comes first, then the tinted stub, clipped to the outline, then the border and the
  // dashes, which the fills would otherwise hide. Any stub other than 'left' tints the right side:
  // a width of 331 and a tear of 240 give 91 units from 240 on. The id of the clip path is fixed,
  // so a picture can hold only one ticket.
  return picture(
    width,
    height,
    `${definition}<clipPath id="ticket"><path d="${outline}"/></clipPath>` +
      trace(outline, '#fff') +
      `<g clip-path="url(#ticket)">${rect(stub === 'left' ? 0 : tear, 0, stub === 'left' ? tear : width - tear, height, 0, fill)}</g>` +
      trace(outline, 'none', `stroke="${mix(colour, '#ffffff', 0.6)}"`) +
      trace(
        `M${tear} ${notch + 5}V${height - notch - 5}`,
        'none',
        `stroke="${mix(colour, '#ffffff', 0.5)}" stroke-dasharray="4 4"`,
      ),
  )
}

/**
 * Also used by appPictures.mjs for a second path, so a change here shows in both images.
 */
export const checkBackground = (theme) => {
  const accent = theme.themeDarkActiveColor
  // With round caps, dashes of 1 and gaps of 7 become small dots, one every 8 units. The line
  // starts within the box of the parcel icon and ends just below the plane, so the three have to
  // move together.
  const route = trace(
    'M236 158C262 104 296 150 326 84',
    'none',
    `stroke="${accent}" stroke-opacity=".35" stroke-width="2" stroke-dasharray="1 7" stroke-linecap="round"`,
  )
  return header(
    theme,
    375,
    260,
    accent,
    glow(330, 60, 110) +
      route +
      put('lucide/package', { x: 208, y: 148, size: 32, colour: accent, tint: 0.12 }) +
      put('lucide/plane', { x: 316, y: 50, size: 32, colour: accent, tint: 0.12 }),
  )
}

export function backgrounds(theme) {
  const accent = theme.themeDarkActiveColor
  const warm = theme.themeDarkActiveColor4
  const mall = theme.mallColor
  const white = (colour, share) => mix(colour, '#ffffff', share)
  // The order of the properties lets `at` replace the line width, as the plane does with 1.5, but
  // never the colour. The opacity is on the group, so crossing strokes don't get darker.
  const faint = (name, colour, at) => `<g opacity=".16">${put(name, { line: 1.2, ...at, colour })}</g>`

  const stripe = (colour, x) => trace(`M${x} 116l6-6h14l-6 6z`, colour)
  // The 18 stripes start at -4 and, in steps of 20, end at 336, where the last one reaches past
  // the width of 351. A wider picture needs more of them. Each is 14 wide, which leaves gaps of 6.
  const airmail = Array.from({ length: 18 }, (_, at) =>
    stripe(at % 2 ? white(mall, 0.35) : white(accent, 0.3), at * 20 - 4),
  ).join('')

  return {
    'theme/pyk/searchBg.jpg': header(theme, 375, 120, accent, glow(340, 0, 90)),
    'theme/pyk/order-bg.jpg': header(theme, 375, 411, accent, glow(330, 60, 130)),
    'theme/pyk/integral-bg.png': header(theme, 375, 260, warm, glow(330, 60, 110)),
    'theme/pyk/checkSendPackageBg.png': checkBackground(theme),
    'theme/pyk/tip-dialog-bg.png': card(300, 140, white(accent, 0.78), '#ffffff', glow(270, 10, 70)),
    'theme/pyk/recharge-bg.png': card(
      351,
      130,
      white(accent, 0.84),
      white(accent, 0.6),
      glow(310, 20, 80, 0.2) + faint('lucide/wallet', accent, { x: 250, y: 36, size: 84 }),
    ),
    'theme/pyk/gold-recharge-bg.png': card(
      351,
      170,
      white(warm, 0.8),
      white(warm, 0.45),
      glow(310, 20, 90, 0.2) + faint('lucide/coins', theme.themeFontColor3, { x: 246, y: 16, size: 84 }),
    ),
    'theme/pyk/coupons-item-bg.png': ticket(351, 100, 112, mall, 'left'),
    'theme/pyk/ticket-new.png': ticket(331, 66, 240, mall, 'right'),
    'theme/pyk/select-address-bg.png': picture(
      351,
      116,
      rounded(351, 116, 12, rect(0, 0, 351, 116, 0, '#fff') + airmail),
    ),
    'theme/pyk/un-select-address-bg.png': picture(
      351,
      116,
      rect(
        1,
        1,
        349,
        114,
        12,
        white(accent, 0.95),
        `stroke="${white(accent, 0.45)}" stroke-width="1.5" stroke-dasharray="6 5"`,
      ),
    ),
    'theme/pyk/express-item-bg.png': picture(
      140,
      90,
      trace(
        'M4 84C40 84 44 40 84 44',
        'none',
        `stroke="${accent}" stroke-opacity=".22" stroke-width="2" stroke-dasharray="1 7" stroke-linecap="round"`,
      ) + faint('lucide/plane', accent, { x: 78, y: 8, size: 54, line: 1.5 }),
    ),
    'theme/pyk/express-selected-icon.png': picture(
      28,
      28,
      trace('M0 0h16a12 12 0 0 1 12 12v16z', accent) +
        trace(
          'm14.5 9 3 3 5.5-5.5',
          'none',
          'stroke="#fff" stroke-width="2" stroke-linecap="round" stroke-linejoin="round"',
        ),
    ),
    'theme/pyk/recharge-success-icon.png': success(theme.themeStatusBarTextColor2),
    'theme/pyk/default-image.png': photo(
      99,
      theme,
      put('lucide/package', { x: 29.5, y: 29.5, size: 40, colour: theme.themeIconColor, line: 1.5 }),
    ),
    // Screens show this image in a single colour: a background would hide the box.
    'theme/pyk/packageempty.png': picture(
      52,
      52,
      put('lucide/package-open', { x: 2, y: 2, size: 48, colour: accent, tint: 0.5 }),
    ),
    'theme/pyk/handwork.png': photo(
      99,
      theme,
      put('lucide/package', { x: 23, y: 26, size: 44, colour: accent, tint: 0.1, line: 1.5 }) +
        circle(69, 67, 14, warm) +
        put('lucide/pen-line', { x: 61, y: 59, size: 16, colour: '#fff' }),
      white(accent, 0.9),
    ),
    'theme/pyk/id-card-blue-front.png': identityCard(accent, 'lucide/user-round'),
    'theme/pyk/id-card-blue-back.png': identityCard(accent, 'lucide/landmark'),
    'theme/updaterAssets/bg1.png': updateBand(accent),
    'theme/updaterAssets/bg2.png': rocket(accent, warm),
  }
}

/**
 * The content is neither clipped nor centred here. In the tile of 99, an icon of 40 therefore
 * starts at 29.5.
 */
const photo = (size, theme, content, background = theme.themeInputBg) =>
  picture(size, size, rect(0, 0, size, size, 8, background) + content)

const success = (green) =>
  picture(
    64,
    64,
    circle(32, 32, 32, mix(green, '#ffffff', 0.86)) +
      circle(32, 32, 23, green) +
      trace(
        'm22.5 32.5 6.5 6.5 12.5-13',
        'none',
        'stroke="#fff" stroke-width="4" stroke-linecap="round" stroke-linejoin="round"',
      ),
  )

function identityCard(accent, iconName) {
  const soft = (share) => mix(accent, '#ffffff', share)
  const row = (y, width) => rect(64, y, width, 4, 2, soft(0.62))
  // The white circle of radius 14 has to come before the badge of radius 12: it leaves a ring of 2
  // that separates the badge from the card.
  return picture(
    140,
    88,
    rect(0, 0, 140, 88, 8, soft(0.9)) +
      rect(14, 12, 112, 64, 6, '#fff', `stroke="${soft(0.5)}"`) +
      rect(24, 22, 32, 38, 4, soft(0.88)) +
      put(iconName, { x: 28, y: 29, colour: accent }) +
      row(24, 48) +
      row(34, 36) +
      row(44, 42) +
      circle(118, 68, 14, '#fff') +
      circle(118, 68, 12, accent) +
      put('lucide/camera', { x: 111, y: 61, size: 14, colour: '#fff' }),
  )
}

function updateBand(accent) {
  const [definition, fill] = gradient(mix(accent, '#ffffff', 0.25), accent)
  // The lower edge curves from 110 at both sides up to 78 in the middle. The dots have to stay
  // above it; the lowest is at 56.
  return picture(
    300,
    110,
    definition +
      trace('M0 110V16A16 16 0 0 1 16 0h268a16 16 0 0 1 16 16v94C250 84 200 78 150 78S50 84 0 110z', fill) +
      [
        [40, 30, 3],
        [78, 56, 2],
        [232, 52, 3],
        [264, 26, 2],
        [210, 20, 2],
      ]
        .map(([x, y, r]) => circle(x, y, r, '#fff', 'opacity=".5"'))
        .join(''),
  )
}

/** A rocket for the update dialog, with a parcel in place of the window. */
function rocket(accent, warm) {
  const outline = mix(accent, '#ffffff', 0.15)
  const line = `stroke="${outline}" stroke-width="2" stroke-linejoin="round"`
  const fin = mix(accent, '#ffffff', 0.72)
  // The flames and fins come before the hull, which covers their inner edges. The tinted nose
  // repeats the upper curve of the hull, so both paths have to change together.
  return picture(
    120,
    140,
    trace('M48 104c0 14 6 22 12 30 6-8 12-16 12-30z', warm) +
      trace('M54 104c0 8 3 13 6 17 3-4 6-9 6-17z', '#fff') +
      trace('M38 70 20 92v18l22-12z', fin, line) +
      trace('M82 70l18 22v18L78 98z', fin, line) +
      trace('M60 6C40 22 34 46 38 74l5 30h34l5-30C86 46 80 22 60 6z', '#fff', line) +
      trace('M60 6c-8 6-14 14-17.5 24h35C74 20 68 12 60 6z', fin, line) +
      rect(48, 46, 24, 21, 4, warm, line) +
      trace('M56 46h8v8l-4-2.5-4 2.500z', '#fff') +
      trace('M46 86h28', 'none', `${line} stroke-linecap="round"`),
  )
}
