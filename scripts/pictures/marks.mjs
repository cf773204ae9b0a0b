/*
 * Builds a record that maps image paths to pictures, each with a width, a height and an SVG body.
 * Logos made of one icon on a coloured square go through `tile`, and labels twice as wide as high
 * go through `tag`. The Alipay, Google and shop logos need several layers, so helpers here
 * assemble their bodies as strings. Later shapes paint over earlier ones, so the order in each
 * concatenation matters. Only the theme's two colours vary between calls.
 */
import { trace, picture, put, rect, tile } from './shapes.mjs'

/** Logos of marketplaces, of payment and sign-in services, and of the shop. */
export function marks(theme) {
  const accent = theme.themeDarkActiveColor
  const warm = theme.themeDarkActiveColor4
  const taobao = '#ff5000'
  const rednote = '#ff2442'
  const wechat = '#07c160'
  const line = '#06c755'
  // Replaces the 40-point default of `tile`. With `part: 0.7`, the mark is 22.4 points wide and
  // starts 4.8 points from the left.
  const pay = { size: 32 }
  return {
    'theme/pyk/tbIcon.png': tile('characters/tao', taobao, { size: 32 }),
    'theme/pyk/icon-tb.png': tile('characters/tao', taobao),
    'theme/pyk/icon-tmall.png': tile('characters/tian', '#ff0036', { part: 0.54 }),
    'theme/pyk/icon-1688.png': tile('characters/1688', '#ff7300', { part: 0.74, height: 0.36 }),
    'theme/pyk/icon-pdd.png': tile('characters/pin', '#e02e24'),
    'theme/pyk/icon-jd.png': tile('characters/jing', '#f10215'),
    'theme/pyk/icon-xhs.png': tile('characters/shu', rednote),
    'theme/pyk/icon-rednote.png': tile('characters/shu', rednote),
    'theme/pyk/icon-goofish.png': tile('characters/xian', '#ffe100', { mark: '#222' }),
    'theme/pyk/icon-xfish.png': tile('characters/xian', '#ffe100', { mark: '#222' }),
    'theme/pyk/tbTag.png': tag('characters/taobao', taobao, 0.47),
    'theme/pyk/1688Tag.png': tag('characters/1688', '#ff7300', 0.36),
    'theme/pyk/qvTag.png': tag('characters/direct', accent, 0.47),

    'theme/pyk/pay-type-wechat.png': tile('marks/wechat', wechat, { ...pay, part: 0.7 }),
    'theme/pyk/pay-type-alipay.png': picture(32, 32, rect(0, 0, 32, 32, 7.7, '#1677ff') + alipay()),
    'theme/pyk/pay-type-paypal.png': tile('marks/paypal', '#003087', pay),
    'theme/pyk/pay-type-jkopay.png': tile('characters/jie', '#e2202c', pay),
    'theme/pyk/pay-type-ecpay.png': tile('characters/lv', '#00a650', pay),
    'theme/pyk/wallet.png': tile('lucide/wallet', accent, pay),
    'theme/pyk/purse.png': tile('lucide/landmark', warm, pay),

    'theme/pyk/wechat.png': picture(
      55,
      55,
      put('marks/wechat', { x: 5.5, y: 5.5, size: 44, colour: wechat }),
    ),
    'theme/pyk/wechat-filled.png': picture(
      24,
      24,
      put('marks/wechat', { x: 1, y: 1, size: 22, colour: wechat }),
    ),
    'theme/pyk/line.png': picture(55, 55, put('marks/line', { x: 5.5, y: 5.5, size: 44, colour: line })),
    'theme/pyk/line-filled.png': picture(24, 24, put('marks/line', { x: 1, y: 1, size: 22, colour: line })),
    'theme/pyk/google.png': google(),
    'icons/qvlogo.png': picture(64, 64, shopMark(64, accent, warm)),
  }
}

/**
 * `tall` is the mark's height as a share of its 24-point width, and `y` centres it on the middle
 * line at 8. For 0.47, the height is 11.28 and `y` is 2.36. Above 2/3, the mark's area would
 * exceed the 16-point label.
 */
const tag = (name, colour, tall) =>
  picture(
    32,
    16,
    rect(0, 0, 32, 16, 4, colour) +
      put(name, { x: 4, y: 8 - 12 * tall, width: 24, height: 24 * tall, colour: '#fff' }),
  )

/**
 * The Alipay logo of the icon set is a tile with a cut-out character. A white area below the tile colours the
 * character.
 */
const alipay = () =>
  `${rect(3, 3, 26, 26, 3, '#fff')}${put('marks/alipay', { x: -0.16, y: 0, size: 32.3, colour: '#1677ff' })}`

/**
 * The icon set has the Google letter in a single colour. Four coloured areas are clipped to the outline of the letter.
 */
function google() {
  const letter =
    'M12.48 10.92v3.28h7.84c-.24 1.84-.853 3.187-1.787 4.133-1.147 1.147-2.933 2.4-6.053 2.4-4.827 0-8.6-3.893-8.6-8.72s3.773-8.72 8.6-8.72c2.6 0 4.507 1.027 5.907 2.347l2.307-2.307C18.747 1.44 16.133 0 12.48 0 5.867 0 .307 5.387.307 12s5.56 12 12.173 12c3.573 0 6.267-1.173 8.373-3.36 2.16-2.16 2.84-5.213 2.84-7.667 0-.76-.053-1.467-.173-2.053H12.48z'
  // The wedges meet at (12.4, 12). The red and green ones cut into the letter's crossbar, so the
  // last rectangle paints it blue again.
  const fields =
    rect(0, 0, 24, 24, 0, '#4285f4') +
    trace('M12.4 12 0 5.400V-4h24v5L17.5 8z', '#ea4335') +
    trace('M12.4 12 0 5.400v13.200z', '#fbbc05') +
    trace('M12.4 12 0 18.600V28h22l-3.2-9.700z', '#34a853') +
    rect(12.4, 10.9, 12, 3.4, 0, '#4285f4')
  // The 24-unit drawing is scaled to 42 points, which leaves a margin of 6.5 on each side.
  return picture(
    55,
    55,
    `<svg x="6.5" y="6.5" width="42" height="42" viewBox="0 0 24 24"><clipPath id="letter"><path d="${letter}"/></clipPath><g clip-path="url(#letter)">${fields}</g></svg>`,
  )
}

/** The shop's logo: a parcel in a crescent moon. */
export function crescent(size, moon, box, tape) {
  // Coordinates refer to a 100-unit square. The tape is centred on the box at x = 61 and must come
  // after it to stay visible.
  const body =
    trace('M47.3 16.0A36 36 0 1 0 83.6 57.5 28.5 28.5 0 1 1 47.3 16.0z', moon) +
    rect(45, 27, 32, 28, 4.5, box) +
    trace('M56 27h10v11.5l-5-3.5-5 3.500z', tape)
  return `<svg width="${size}" height="${size}" viewBox="0 0 100 100">${body}</svg>`
}

/**
 * Returns only the body, so callers wrap it in `picture` with the same size. The corner share of
 * 0.24 matches `tile`.
 */
export const shopMark = (size, accent, warm) =>
  rect(0, 0, size, size, size * 0.24, accent) + crescent(size, '#fff', warm, '#fff')
