export interface HtmlImageEntry {
  type: 'image'
  src: string
  alt: string
  /** Width as written in the HTML. */
  width?: string
  height?: string
  style?: string
}

/** Adds a missing scheme: product descriptions often omit "https:", and sometimes the slashes, too. */
function normalizeImageUrl(url: string): string {
  if (!url || /^(https?:\/\/|data:|blob:)/i.test(url)) return url
  return url.startsWith('//') ? `https:${url}` : `https://${url}`
}

/** Matches the last quoted `src=` of an image tag, which is `data-src` for lazy-loaded images. */
const imageSource = /(<img\b[^<>]*src=(["']))([^"'>]+)(?=\2)/gi

/** Matches images without an `alt`: screen readers would read their URL. */
const imageWithoutAlt = /<img\b(?![^<>]*[\s"']alt\b)/gi

export const normalizeHtmlImages = (html: string) =>
  html
    .replace(imageSource, (_, before: string, quote: string, url: string) => before + normalizeImageUrl(url))
    .replace(imageWithoutAlt, '$& alt=""')

const quotedAttribute = (tag: string, name: string) =>
  tag.match(new RegExp(`\\s${name}=(["'])([^]*?)\\1`, 'i'))?.[2] || undefined
const sizeAttribute = (tag: string, name: string) =>
  tag.match(new RegExp(`\\s${name}=["']?([^"'\\s>]+)`, 'i'))?.[1]

export function parseHtmlForImages(html: string): HtmlImageEntry[] {
  const tags = html.match(/<img\b[^<>]*>/gi) ?? []
  return tags.flatMap((tag) => {
    const src = [...tag.matchAll(imageSource)][0]?.[3]
    if (!src) return []
    return {
      type: 'image',
      src: normalizeImageUrl(src),
      alt: quotedAttribute(tag, 'alt') ?? '',
      width: sizeAttribute(tag, 'width'),
      height: sizeAttribute(tag, 'height'),
      style: quotedAttribute(tag, 'style'),
    }
  })
}
