// Creates elements of page designs in the format of the page designer. Lengths are in units of a 375-unit-wide screen.

export interface Element {
  type: string
  config: Record<string, any>
}

type Config = Record<string, any>
type Link = string | { type: string; value: string }

const appPage = (value: Link) => (typeof value === 'string' ? { type: 'appPage', value } : value)
const linked = (link?: Link) => (link ? { clickAction: appPage(link) } : {})

/** Margin or padding. The arguments have the order of CSS: top, right, bottom, left. */
export const sides = (top = 0, right = top, bottom = top, left = right) => ({ top, right, bottom, left })
export const corners = (radius: number) => ({
  leftTop: radius,
  rightTop: radius,
  leftBottom: radius,
  rightBottom: radius,
})

const element = (type: string, config: Config): Element => ({
  type,
  config: { padding: sides(), margin: sides(), ...config },
})

/** Font size of captions. 0 means: scaled with the width of the screen. */
export const scaled = 0

export const text = (words: string, config: Config = {}) =>
  element('textItem', { text: words, fontSize: 14, fontColor: '#282828', lineHeight: 1.4, ...config })

/** Text from data. `bindDataKey` is a path, or a template with "${path}" in it. */
export const bound = (bindDataKey: string, config: Config = {}) => text('', { bindDataKey, ...config })

export const image = (src: string, width: number, height: number, config: Config = {}) =>
  element('imageItem', { src, width, height, fit: 'cover', ...config })

/** An icon that ships with the app, in one colour. */
export const icon = (iconType: string, iconColor: string, iconSize = 24) =>
  element('iconItem', { iconType, iconColor, iconSize })

export const row = (children: Element[], { link, ...config }: Config = {}) =>
  element('row', { children, isNoWrap: true, alignItems: 'middle', ...linked(link), ...config })

// Puts columns into rows: a column outside of a row renders its background and border twice.
const inRows = (items: Element[]) => items.map((item) => (item.type === 'col' ? row([item]) : item))

/** Arranges its elements vertically. */
export const col = (items: Element[], { link, ...config }: Config = {}) =>
  element('col', { items: inRows(items), isColumn: true, ...linked(link), ...config })

/** Arranges its elements horizontally. */
export const line = (items: Element[], config: Config = {}) =>
  col(items, { isColumn: false, isFlex: true, alignItems: 'center', ...config })

/** A layout: a page design with an id of its own, embedded in another page design. */
export const layout = (id: number, elements: Element[], config: Config = {}) =>
  element('diyDesign', {
    id,
    staticData: JSON.stringify([{ info: {}, elements: inRows(elements) }]),
    ...config,
  })

/** The embedded layouts of a page design, by id. */
export const layoutsOf = (pages: { elements: Element[] }[]) =>
  Object.fromEntries(
    pages
      .flatMap((page) => page.elements)
      .filter(({ config }) => config.staticData)
      .map(({ config }) => [String(config.id), JSON.parse(config.staticData)]),
  )
