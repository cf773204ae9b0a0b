// Short forms for the elements of a page design, as the page designer writes them. Lengths are units of a
// 375-unit-wide design.

export interface Element {
  type: string
  config: Record<string, any>
}

type Config = Record<string, any>
type Link = string | { type: string; value: string }

const appPage = (value: Link) => (typeof value === 'string' ? { type: 'appPage', value } : value)
const linked = (link?: Link) => (link ? { clickAction: appPage(link) } : {})

/** The four sides from the order that CSS knows. */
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

/** The font size of captions that shrink with their boxes on a small phone. */
export const scaled = 0

export const text = (words: string, config: Config = {}) =>
  element('textItem', { text: words, fontSize: 14, fontColor: '#282828', lineHeight: 1.4, ...config })

/** Words with "${path}" in them, or a path into the page's data. */
export const bound = (bindDataKey: string, config: Config = {}) => text('', { bindDataKey, ...config })

export const image = (src: string, width: number, height: number, config: Config = {}) =>
  element('imageItem', { src, width, height, fit: 'cover', ...config })

/** A picture that ships with the client, in one colour. */
export const icon = (iconType: string, iconColor: string, iconSize = 24) =>
  element('iconItem', { iconType, iconColor, iconSize })

export const row = (children: Element[], { link, ...config }: Config = {}) =>
  element('row', { children, isNoWrap: true, alignItems: 'middle', ...linked(link), ...config })

// Outside of a row a column would draw its box twice.
const inRows = (items: Element[]) => items.map((item) => (item.type === 'col' ? row([item]) : item))

/** Its elements stand below each other. */
export const col = (items: Element[], { link, ...config }: Config = {}) =>
  element('col', { items: inRows(items), isColumn: true, ...linked(link), ...config })

/** Its elements stand beside each other. */
export const line = (items: Element[], config: Config = {}) =>
  col(items, { isColumn: false, isFlex: true, alignItems: 'center', ...config })

/** A part of a page that is a design of its own, under its id. */
export const layout = (id: number, elements: Element[], config: Config = {}) =>
  element('diyDesign', {
    id,
    staticData: JSON.stringify([{ info: {}, elements: inRows(elements) }]),
    ...config,
  })

/** The designs that a page embeds, by their ids. */
export const layoutsOf = (pages: { elements: Element[] }[]) =>
  Object.fromEntries(
    pages
      .flatMap((page) => page.elements)
      .filter(({ config }) => config.staticData)
      .map(({ config }) => [String(config.id), JSON.parse(config.staticData)]),
  )
