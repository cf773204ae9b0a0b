/** The item id in a Taobao or Tmall link; the empty text for any other link, also a short one. */
export async function decodeTbGoodsLinkToId(link: string | null | undefined): Promise<string> {
  if (!link || !/tmall|taobao/.test(link)) return ''
  // Tracking parameters such as "ali_trackid" may stand before the item's own.
  const match = link.match(/(?:^|[?&;#])id=(\d+)/) ?? link.match(/id=(\d+)/)
  return match?.[1] ?? ''
}

/** The offer id in a 1688 link, else the empty text. */
export async function decode1688GoodsLinkToId(link: string | null | undefined): Promise<string> {
  return link?.match(/offer\/(\d+)\.html/)?.[1] ?? ''
}

/** Several addresses in one text, as a page address holds them. Each may have commas of its own. */
export const splitAddresses = (text: string) => text.split(/,(?=https?:)/)

/**
 * The host of a web address in small letters, else the empty text. Read as browsers read it: what stands before
 * an "@" is a user's name, and one behind the path has no meaning.
 */
export const hostOf = (url: string): string =>
  /^https?:\/\/(?:[^/\\?#@]*@)?([^/\\?#:@]+)(?=[/\\?#:]|$)/i.exec(url)?.[1].toLowerCase() ?? ''

/** Whether a web address leads to one of these domains or to a host below them. */
export function isAt(url: string, domains: string[]): boolean {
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
export function linkIn(text: string, domains: string[]): string {
  const links = linksIn(text)
  return (links.length ? links : linksIn(`https://${text.trim()}`)).find((link) => isAt(link, domains)) ?? ''
}
