import { Platform } from 'react-native'

const pathSegment = /\[\s*(?:'([^']*)'|"([^"]*)"|([^\]]*?))\s*\]|[^.[\]]+/g

/** Returns the value at a path such as "user.addresses[0].city", or `undefined`. Ignores inherited properties. */
export function readPath(data: unknown, path: string): unknown {
  let value = data
  for (const [segment, single, double, bare] of path.matchAll(pathSegment)) {
    if (value === null || value === undefined) return undefined
    const key = single ?? double ?? bare ?? segment.trim()
    value = Object.hasOwn(Object(value), key) ? (value as Record<string, unknown>)[key] : undefined
  }
  return value
}

/** Fills in the placeholders "${path}" of a page design's text. Missing values become empty strings. */
export const renderStrTemplate = (template: string, data: unknown) =>
  template.replace(/\$\{([^${}]+)\}/g, (_placeholder, path: string) => String(readPath(data, path) ?? ''))

/** Removes all white space from a string. Returns other values unchanged, or an empty string if they are falsy. */
export const trimAll = (value: unknown) =>
  typeof value === 'string' ? value.replace(/\s/g, '') : value || ''

/** For "Please input {field}" without a field name: removes the Japanese particle that follows the name. */
export const removeLeadingParticle = (text: string) => text.trim().replace(/^を/, '')

export function firstToUpper1(text: string) {
  const trimmed = text.trim()
  return trimmed.charAt(0).toUpperCase() + trimmed.slice(1)
}

export const isPhoneNumberString = (value: unknown) =>
  typeof value === 'string' && /^[0-9a-z()]+$/.test(value)

export const isWeChatBrowser = () =>
  typeof window !== 'undefined' && /micromessenger/i.test(window.navigator?.userAgent ?? '')

/** Sends a message to the windows that embed the web app. Set `targetOrigin` unless the message is public. */
export function postParentMessage(message: unknown, targetOrigin = '*') {
  if (Platform.OS !== 'web') return
  const { top, parent } = window
  top?.postMessage(message, targetOrigin)
  if (parent && parent !== top) parent.postMessage(message, targetOrigin)
}
