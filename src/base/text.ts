import { Platform } from 'react-native'

const pathSegment = /\[\s*(?:'([^']*)'|"([^"]*)"|([^\]]*?))\s*\]|[^.[\]]+/g

/** The value at a path such as "user.addresses[0].city"; nothing where the path ends early. Own members only. */
export function readPath(data: unknown, path: string): unknown {
  let value = data
  for (const [segment, single, double, bare] of path.matchAll(pathSegment)) {
    if (value === null || value === undefined) return undefined
    const key = single ?? double ?? bare ?? segment.trim()
    value = Object.hasOwn(Object(value), key) ? (value as Record<string, unknown>)[key] : undefined
  }
  return value
}

/** Fills the placeholders "${path}" of a page-design text; a missing value gives the empty text. */
export const renderStrTemplate = (template: string, data: unknown) =>
  template.replace(/\$\{([^${}]+)\}/g, (_placeholder, path: string) => String(readPath(data, path) ?? ''))

/** A text without any white space; another value stays as it is, an empty one gives the empty text. */
export const trimAll = (value: unknown) =>
  typeof value === 'string' ? value.replace(/\s/g, '') : value || ''

/** "Please input", of a text that was given no name of what to input; Japanese ties the name on with a particle. */
export const withoutName = (text: string) => text.trim().replace(/^を/, '')

export function firstToUpper1(text: string) {
  const trimmed = text.trim()
  return trimmed.charAt(0).toUpperCase() + trimmed.slice(1)
}

export const isPhoneNumberString = (value: unknown) =>
  typeof value === 'string' && /^[0-9a-z()]+$/.test(value)

export const isWeChatBrowser = () =>
  typeof window !== 'undefined' && /micromessenger/i.test(window.navigator?.userAgent ?? '')

/** Tells the windows around an embedded page. Name the target origin for anything but public facts. */
export function postParentMessage(message: unknown, targetOrigin = '*') {
  if (Platform.OS !== 'web') return
  const { top, parent } = window
  top?.postMessage(message, targetOrigin)
  if (parent && parent !== top) parent.postMessage(message, targetOrigin)
}
