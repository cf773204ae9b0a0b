const offerPlace = /offer(?:Id=|\/(?=\d+\.html))(\d+)/
/**
 * Where marketplaces write the id of goods into an address, the surest place first: a page may have an id of its own, and
 * "ali_trackid" ends in "id", too.
 */
const idPlaces = [
  offerPlace,
  /(?:^.*?[?&;#]item_?|[?&;#])id=(\d+)/i,
  /\/(?:item\/|i(?=\d+\.htm))(\d+)/,
  /id=(\d+)/,
]

/** The id of the goods to which a text links, else the empty text. `own` tells the addresses that count. */
export function extractGoodsId(text: string | null | undefined, places = idPlaces, own = /^/): string {
  const written = text ?? ''
  // Links may be percent-encoded, also within another one.
  const decoded = written.replace(/%[2-7][\da-f]/gi, decodeURIComponent)
  const addresses = [written, decoded]
    .flatMap((one) => one.split(/\s+|(?=https?:)/))
    .filter((address) => own.test(address))
  return places.flatMap((place) => addresses.map((address) => place.exec(address)?.[1])).find(Boolean) ?? ''
}

/** The item id in a Taobao or Tmall link; the empty text for any other link, also a short one. */
export const decodeTbGoodsLinkToId = async (link: string | null | undefined): Promise<string> =>
  extractGoodsId(link, idPlaces, /^(?:https?:\/\/)?[^/?#]*(?:tmall|taobao)/)

/** The offer id in a 1688 link, else the empty text. */
export const decode1688GoodsLinkToId = async (link: string | null | undefined): Promise<string> =>
  extractGoodsId(link, [offerPlace])

/** Several addresses in one text, as a page address holds them. Each may have commas of its own. */
export const splitAddresses = (text: string) => text.split(/,(?=https?:)/)

/**
 * The host of a web address in small letters, else the empty text. Read as browsers read it: what stands before
 * an "@" is a user's name, and one behind the path has no meaning.
 */
export const hostOf = (url: string): string =>
  /^https?:\/\/(?:[^/\\?#@]*@)?([^/\\?#:@]+)(?=[/\\?#:]|$)/i.exec(url)?.[1].toLowerCase() ?? ''

/** Whether a web address leads to one of these domains or to a host below them. */
export function isOnDomain(url: string, domains: string[]): boolean {
  const host = hostOf(url)
  return host !== '' && domains.some((domain) => host === domain || host.endsWith(`.${domain}`))
}

/** Copied texts go on without a blank behind an address, in Chinese or with a mark of their own. */
const linksIn = (text: string) =>
  (text.match(/https?:\/\/[!-~]+/gi) ?? []).map((link) => link.replace(/[),.]+$/, ''))

/**
 * The address in a copied text, if it leads to one of these domains: a text must not decide which foreign site is
 * opened. An address may lack its scheme.
 */
export function extractLink(text: string, domains: string[]): string {
  const links = linksIn(text)
  return (
    (links.length ? links : linksIn(`https://${text.trim()}`)).find((link) => isOnDomain(link, domains)) ?? ''
  )
}
