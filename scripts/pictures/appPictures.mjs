/*
 * Builds the drawings that lie outside public/assets, as an object from target path to drawing.
 * The keys are complete paths, since drawings.mjs spreads this result without adding a folder,
 * unlike those of the other picture modules. All colours come from the theme that is passed in or
 * are fixed here, and nothing is kept between calls.
 */
import { checkBackground } from './backgrounds.mjs'
import { crescent, shopMark } from './marks.mjs'
import { circle, gradient, icon, mix, picture, put, rect } from './shapes.mjs'

/** App icon, splash screen and favicon, and the images that a tenant keeps on its servers. */
export function appPictures(theme) {
  const accent = theme.themeDarkActiveColor
  const warm = theme.themeDarkActiveColor4
  const [definition, fill] = gradient(mix(accent, '#ffffff', 0.18), mix(accent, '#102a6b', 0.25))

  /** The app icon. It fills the whole square, since phones round the corners themselves. */
  const launcher = (part) => {
    // Margin that centres the mark: a part of 0.86 gives 1024 × 0.14 / 2 = 71.68 on each side, and
    // 0.58 gives 215.04, which leaves more room where a launcher crops the icon.
    const edge = (1024 * (1 - part)) / 2
    const background =
      definition + rect(0, 0, 1024, 1024, 0, fill) + circle(880, 120, 460, '#fff', 'opacity=".07"')
    const mark = `<g transform="translate(${edge} ${edge})">${crescent(1024 * part, '#fff', warm, '#fff')}</g>`
    // The scale comes after the spread, so it replaces any scale that the picture already has.
    return { ...picture(1024, 1024, background + mark), scale: 1 }
  }

  const tabs = 'public/storage/app/bulmo/imgs'
  const inquiry = 'public/static/pages/checkSendPackage'
  return {
    'assets/app/icon.png': launcher(0.86),
    'assets/app/adaptive-icon.png': launcher(0.58),
    'assets/app/splash.png': { ...picture(180, 180, shopMark(180, accent, warm)), scale: 4 },
    'assets/app/favicon.png': { ...picture(64, 64, shopMark(64, accent, warm)), scale: 1 },

    [`${tabs}/index.png`]: icon('lucide/house', theme.themeDarkIconColor),
    [`${tabs}/index_active.png`]: icon('lucide/house', accent, { tint: 0.16 }),
    [`${tabs}/user.png`]: icon('lucide/user-round', theme.themeDarkIconColor),
    [`${tabs}/user_active.png`]: icon('lucide/user-round', accent, { tint: 0.16 }),

    [`${inquiry}/indexBg.png`]: checkBackground(theme),
    [`${inquiry}/inputBg.png`]: picture(
      335,
      48,
      rect(0.5, 0.5, 334, 47, 8, theme.themeInputBg, `stroke="${theme.themeLightBorderColor3}"`),
    ),
    [`${inquiry}/location_icon.png`]: icon('lucide/map-pin', accent),
    [`${inquiry}/compute_icon.png`]: picture(
      40,
      40,
      circle(20, 20, 20, mix(accent, '#ffffff', 0.86)) +
        put('lucide/calculator', { x: 8, y: 8, colour: accent }),
    ),
  }
}
