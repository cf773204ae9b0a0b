/*
 * Collects the small icons of the screens in one object, from path to drawing, which drawings.mjs
 * places in public/assets. Plain icons are added in groups by colour, then filled and composed
 * ones, and the rest one by one. They all write to the same object, so a path used twice would
 * keep the later drawing. The helpers at the end are constants, so icons can only be called once
 * the module has loaded.
 */
import { badge, circle, gradient, icon, trace, picture, put, rect } from './shapes.mjs'

/** Icons in one colour. Most screens set a colour of their own, so that each icon must be recognisable by its shape. */
export function icons(theme) {
  const ink = '#333333'
  const accent = theme.themeDarkActiveColor
  const mall = theme.mallColor
  const warm = theme.themeDarkActiveColor4
  const grey = theme.themeFontColor10
  const pale = theme.themeIconColor
  const drawn = {}
  // The keys are file names and the values Lucide names: left becomes theme/pyk/left.png with
  // lucide/arrow-left.
  const all = (colour, names) => {
    for (const [file, name] of Object.entries(names))
      drawn[`theme/pyk/${file}.png`] = icon(`lucide/${name}`, colour)
  }

  // File and icon names differ in places: the file headset shows headphones, while clientService
  // and customer-service show the headset.
  all(ink, {
    left: 'arrow-left',
    back: 'chevron-left',
    close: 'x',
    arrowUp: 'chevron-up',
    arrowDown: 'chevron-down',
    edit: 'square-pen',
    delete: 'trash-2',
    'copy-btn': 'copy',
    help: 'circle-question-mark',
    info: 'info',
    'plus-circle': 'circle-plus',
    filter: 'funnel',
    more: 'ellipsis',
    download: 'download',
    scan: 'scan-line',
    listShow: 'list',
    bigImageShow: 'layout-grid',
    scale: 'maximize-2',
    cameraLine: 'camera',
    tbCart: 'shopping-cart',
    tb_share: 'share-2',
    star: 'star',
    notice: 'megaphone',
    comment: 'message-square-text',
    footprint: 'footprints',
    siteindex: 'house',
    home: 'house',
    message: 'message-circle-more',
    'order-icon': 'clipboard-list',
    truck: 'truck',
    'warehouse-line-icon': 'warehouse',
    clientService: 'headset',
    headset: 'headphones',
    'customer-service': 'headset',
  })
  all(grey, {
    phone: 'smartphone',
    email: 'mail',
    source: 'signpost',
    msgcode: 'message-square-more',
    countryaddr: 'map-pin',
    person: 'user-round',
    lock: 'lock',
    eye: 'eye',
    'close-eye': 'eye-off',
    'more-circle': 'circle-ellipsis',
    'edit-input': 'pen-line',
  })
  // The two tab icons have active versions further down, with the same shapes in the accent colour
  // and a tint. They have to change in pairs, or a tab would get another shape when selected.
  all(theme.themeFontColor4, { right: 'chevron-right', tabPackage: 'package', tabOrder: 'clipboard-list' })
  all(accent, {
    camera: 'camera',
    'bank-account': 'user-round',
    'bank-card': 'landmark',
    'bank-num': 'credit-card',
    'bank-date': 'calendar-days',
    'bank-gold': 'coins',
    'recharge-bank': 'landmark',
    'recharge-time': 'clock',
    'recharge-num': 'hash',
  })
  all(theme.themeFontColor3, {
    'gold-details': 'receipt-text',
    'gold-order': 'clipboard-list',
    'gold-card': 'credit-card',
  })
  all(mall, { date: 'calendar-days' })
  all('#ffffff', { 'warehouse-white-icon': 'warehouse' })

  const hole = (shape, cut) => {
    // In a mask, white shows and black hides, so the cut has to come after the shape. Lines
    // inherit their width of 2 from the group around the mask, which makes a shape 1 unit larger
    // on each side. Cuts have no fill unless they set one, as the dot in addr.png does to become a
    // hole and not a ring.
    const mask = `<mask id="open"><g fill="#fff" stroke="#fff">${shape}</g><g fill="none" stroke="#000">${cut}</g></mask>`
    // The rectangle takes the colour that solid sets on the surrounding group. The id of the mask
    // is fixed, so a picture can hold only one such shape.
    return `<g stroke-width="2" stroke-linecap="round" stroke-linejoin="round">${mask}</g><rect width="24" height="24" fill="currentColor" mask="url(#open)"/>`
  }
  /** A filled shape with cut-out inner lines, which stays recognisable in any single colour. */
  const solid = (colour, shape, cut) => picture(24, 24, `<g color="${colour}">${hole(shape, cut)}</g>`)
  const tick = '<path d="m8 12.5 2.7 2.7L16 9.7"/>'
  // The round top has its centre at 12, 10, where addr.png cuts its hole, so both have to move
  // together.
  const pin =
    '<path d="M20 10c0 4.993-5.539 10.193-7.399 11.799a1 1 0 0 1-1.202 0C9.539 20.193 4 14.993 4 10a8 8 0 0 1 16 0"/>'
  const shed =
    '<path d="M22 19a2 2 0 0 1-2 2H4a2 2 0 0 1-2-2V8a2 2 0 0 1 1.132-1.803l7.95-3.974a2 2 0 0 1 1.837 0l7.948 3.974A2 2 0 0 1 22 8z"/>'

  // These keys are whole paths below public/assets, since some go to icons and not to theme/pyk.
  // The checked circle of radius 9 grows to 10 through the line in its mask. The unchecked one has
  // the same outer radius, so the mark keeps its size when it changes.
  Object.assign(drawn, {
    'theme/pyk/addr.png': solid(accent, pin, '<circle cx="12" cy="10" r="2" fill="#000"/>'),
    'theme/pyk/warehouseFilled.png': solid(accent, shed, '<path d="M7 20v-9h10v9M7 15.500h10"/>'),
    'theme/pyk/checkbox-checked.png': solid(
      accent,
      '<rect x="4" y="4" width="16" height="16" rx="2"/>',
      tick,
    ),
    'theme/pyk/checkbox-unchecked.png': icon('lucide/square', pale),
    'theme/pyk/cycle_checked.png': solid(accent, '<circle cx="12" cy="12" r="9"/>', tick),
    'theme/pyk/cycle_unchecked.png': picture(
      24,
      24,
      circle(12, 12, 9, 'none', `stroke="${pale}" stroke-width="2"`),
    ),
    'theme/pyk/star-filled.png': icon('tabler/star', mall),
    'theme/pyk/trunk_filled.png': icon('tabler/truck', accent),
    'theme/pyk/headset-filled.png': icon('tabler/headset', accent),
    'theme/pyk/tabPackageActive.png': icon('lucide/package', accent, { tint: 0.16 }),
    'theme/pyk/tabOrderActive.png': icon('lucide/clipboard-list', accent, { tint: 0.16 }),
    'theme/pyk/safe.png': icon('lucide/shield-check', theme.themeStatusBarTextColor2, { tint: 0.14 }),
    'theme/pyk/balanceFilled.png': badge('lucide/wallet', accent),
    'theme/pyk/goldFilled.png': badge('characters/yuan', warm, { part: 0.5 }),
    'theme/pyk/store.png': icon('lucide/store', accent, { size: 48, tint: 0.12, line: 1.5 }),
    'theme/pyk/singleShipping.png': picture(
      48,
      24,
      put('lucide/plane', { x: 15, y: -1, size: 18, colour: accent, line: 2.6 }) +
        trace(
          'M3 20h41M39 15l5 5-5 3',
          'none',
          `stroke="${accent}" stroke-width="2" stroke-linecap="round" stroke-linejoin="round"`,
        ),
    ),

    'icons/pause.png': icon('tabler/pause', ink),
    'icons/play.png': icon('tabler/play', ink),
    'icons/search.png': icon('lucide/search', ink),
    'icons/plus.png': icon('lucide/plus', ink),
    'icons/arrow.png': icon('lucide/chevron-right', ink),
    'icons/placeholder.png': icon('lucide/image', pale, { size: 60, line: 1.2 }),
    'icons/rainbow.png': rainbow(theme),
  })

  // Icons of balance changes. They are white, since the screen shows them on a coloured badge.
  const flows = { 13: 'arrow-down-to-line', 14: 'shopping-cart', 15: 'undo-2', 16: 'truck', 19: 'percent' }
  // The type is the file name, so 13 becomes theme/pyk/flow-change-type/13.png. Another type needs
  // its own entry above.
  for (const [type, name] of Object.entries(flows)) {
    drawn[`theme/pyk/flow-change-type/${type}.png`] = icon(`lucide/${name}`, '#ffffff')
  }

  drawn['theme/pyk/addr-icon.jpg'] = addressBadge(accent)
  drawn['theme/pyk/gold.png'] = coin(warm)
  drawn['theme/pyk/guide.png'] = pill(55, accent, ['book-open', 'chevron-right'])
  drawn['theme/pyk/msg.png'] = pill(67, accent, ['headset', 'message-circle-more'])
  drawn['theme/updaterAssets/close.png'] = picture(
    32,
    32,
    circle(16, 16, 15, 'none', 'stroke="#fff" stroke-width="2"') +
      put('lucide/x', { x: 7, y: 7, size: 18, colour: '#fff', line: 2.66 }),
  )
  return drawn
}

const rainbow = (theme) => {
  // A half circle round 12, 18. Radii of 10, 7 and 4 with lines of 2 leave gaps of 1 between the
  // colours.
  const arc = (radius, colour) =>
    trace(
      `M${12 - radius} 18a${radius} ${radius} 0 0 1 ${radius * 2} 0`,
      'none',
      `stroke="${colour}" stroke-width="2" stroke-linecap="round"`,
    )
  return picture(
    24,
    24,
    arc(10, theme.mallColor) + arc(7, theme.themeDarkActiveColor4) + arc(4, theme.themeDarkActiveColor),
  )
}

/**
 * The white square fills the corners around the circle. The file is named as a JPEG, a format that
 * can't store transparency.
 */
const addressBadge = (accent) =>
  picture(
    40,
    40,
    rect(0, 0, 40, 40, 0, '#fff') +
      circle(20, 20, 20, accent) +
      put('lucide/map-pin', { x: 8, y: 8, size: 24, colour: '#fff' }),
  )

/**
 * The gradient starts from a fixed gold, so the theme changes only its other end.
 */
const coin = (warm) => {
  const [definition, fill] = gradient('#ffd36b', warm)
  return picture(
    32,
    32,
    definition +
      circle(16, 16, 15, fill) +
      circle(16, 16, 11.5, 'none', 'stroke="#fff" stroke-opacity=".65" stroke-width="1.5"') +
      put('tabler/star', { x: 9, y: 8.5, size: 14, colour: '#fff' }),
  )
}

/**
 * The frame is inset by 0.5 so that its line isn't cut off at the edge. The second icon is placed
 * from the right: with a width of 67 it starts at 39 and leaves 10, as much as the first one
 * leaves on the left.
 */
const pill = (width, accent, [first, second]) =>
  picture(
    width,
    26,
    rect(0.5, 0.5, width - 1, 25, 12.5, '#fff', `stroke="${accent}" stroke-opacity=".25"`) +
      put(`lucide/${first}`, { x: 10, y: 4, size: 18, colour: accent, line: 2.66 }) +
      put(`lucide/${second}`, { x: width - 28, y: 4, size: 18, colour: accent, line: 2.66 }),
  )
