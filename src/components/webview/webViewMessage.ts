import { isRecord, parseRecord } from '@/base/json'
import { hostOf, isOnDomain } from '@/base/links'

export type WebViewMessage = Record<string, unknown>

/**
 * What a page has posted, if it is a JSON record and comes from the page itself. Phones offer the message channel to
 * every frame of every site, advertisements too; `url` names the one that has posted.
 */
export function parseWebViewMessage(
  { data, url }: { data: string; url: string },
  pageAddress: string,
  domains: string[],
): WebViewMessage | undefined {
  if (hostOf(url) !== hostOf(pageAddress) || !isOnDomain(url, domains)) return undefined
  return parseRecord<WebViewMessage>(data)
}

/** Text of a foreign record; numbers count as text, anything else as missing. */
export const textOf = (value: unknown): string =>
  typeof value === 'string' || typeof value === 'number' ? String(value) : ''

/** The records of a foreign list; nothing when it is no list at all. */
export const recordsOf = (value: unknown): Record<string, unknown>[] | undefined =>
  Array.isArray(value) ? value.filter(isRecord) : undefined

/** A foreign picture address that may be shown, also one written without its scheme; else the empty text. */
export function parseImageUrl(value: unknown): string {
  const text = textOf(value)
  const address = !text || text.startsWith('http') ? text : `https:${text}`
  return hostOf(address) ? address : ''
}
