const offerPattern = /offer(?:Id=|\/(?=\d+\.html))(\d+)/
/**
 * Patterns of product ids in marketplace URLs, the most reliable first: a URL can contain other ids, and "ali_trackid="
 * ends in "id=", too.
 */
const idPatterns = [
  offerPattern,
  /(?:^.*?[?&;#]item_?|[?&;#])id=(\d+)/i,
  /\/(?:item\/|i(?=\d+\.htm))(\d+)/,
  /id=(\d+)/,
]

/** Returns the product id from the links in a text, or an empty string. Only URLs that match `urlPattern` count. */
export function extractGoodsId(
  text: string | null | undefined,
  patterns = idPatterns,
  urlPattern = /^/,
): string {
  const original = text ?? ''
  // Links may be percent-encoded, for instance as a parameter of another link.
  const decoded = original.replace(/%[2-7][\da-f]/gi, decodeURIComponent)
  const urls = [original, decoded]
    .flatMap((part) => part.split(/\s+|(?=https?:)/))
    .filter((url) => urlPattern.test(url))
  return patterns.flatMap((pattern) => urls.map((url) => pattern.exec(url)?.[1])).find(Boolean) ?? ''
}

/** Returns the item id in a Taobao or Tmall link, or an empty string: short links contain no id. */
export const decodeTbGoodsLinkToId = async (link: string | null | undefined): Promise<string> =>
  extractGoodsId(link, idPatterns, /^(?:https?:\/\/)?[^/?#]*(?:tmall|taobao)/)

/** Returns the offer id in a 1688 link, or an empty string. */
export const decode1688GoodsLinkToId = async (link: string | null | undefined): Promise<string> =>
  extractGoodsId(link, [offerPattern])

/** Splits a comma-separated list of URLs, which can contain commas themselves. */
export const splitUrls = (text: string) => text.split(/,(?=https?:)/)

/**
 * Returns the host of a URL in lower case, or an empty string. Parses it as browsers do: the part before "@" is a user
 * name, and an "@" in the path has no meaning.
 */
export const hostOf = (url: string): string =>
  /^https?:\/\/(?:[^/\\?#@]*@)?([^/\\?#:@]+)(?=[/\\?#:]|$)/i.exec(url)?.[1].toLowerCase() ?? ''

/** Whether a URL belongs to one of `domains` or to a subdomain. */
export function isOnDomain(url: string, domains: string[]): boolean {
  const host = hostOf(url)
  return host !== '' && domains.some((domain) => host === domain || host.endsWith(`.${domain}`))
}

/** Returns the links in a copied text. Chinese characters or punctuation can follow a link without a space. */
const linksIn = (text: string) =>
  (text.match(/https?:\/\/[!-~]+/gi) ?? []).map((link) => link.replace(/[),.]+$/, ''))

/**
 * Returns the first link in a copied text that leads to one of `domains`, or an empty string. If the text contains no
 * full URL, it may begin with a link without "https://".
 */
export function extractLink(text: string, domains: string[]): string {
  const links = linksIn(text)
  return (
    (links.length ? links : linksIn(`https://${text.trim()}`)).find((link) => isOnDomain(link, domains)) ?? ''
  )
}
