import { isRecord, parseRecord } from '@/base/json'
import { hostOf, isOnDomain } from '@/base/links'

export type WebViewMessage = Record<string, unknown>

/**
 * Parses a message if it is a JSON record and was sent by the site itself. Every frame can send messages,
 * advertisements too; `url` is the sender.
 */
export function parseWebViewMessage(
  { data, url }: { data: string; url: string },
  siteUrl: string,
  domains: string[],
): WebViewMessage | undefined {
  if (hostOf(url) !== hostOf(siteUrl) || !isOnDomain(url, domains)) return undefined
  return parseRecord<WebViewMessage>(data)
}

/** Converts an untrusted value to a string: numbers are accepted, anything else becomes an empty string. */
export const textOf = (value: unknown): string =>
  typeof value === 'string' || typeof value === 'number' ? String(value) : ''

/** Returns the records of an untrusted list, or `undefined` if it isn't a list. */
export const recordsOf = (value: unknown): Record<string, unknown>[] | undefined =>
  Array.isArray(value) ? value.filter(isRecord) : undefined

/** Returns an untrusted image URL, with `https:` if it has no scheme, or an empty string if it is invalid. */
export function parseImageUrl(value: unknown): string {
  const text = textOf(value)
  const url = !text || text.startsWith('http') ? text : `https:${text}`
  return hostOf(url) ? url : ''
}
