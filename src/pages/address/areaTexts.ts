import type { AreaEntry, KeyMap } from './areaTree'
import { withoutChina } from './regionName'

const textOf = (entry: AreaEntry, { text }: KeyMap) => (entry[text] ? String(entry[text]) : '-')

/** The label of an entry in its column, with its alias in brackets. */
export function areaLabel(entry: AreaEntry, keyMap: KeyMap): string {
  const text = textOf(entry, keyMap)
  if (entry.code === 'HK' || entry.code === 'TW') return withoutChina(text)
  return entry.aliasName && entry.aliasName !== text ? `${text}(${entry.aliasName})` : text
}

/** The selected path, such as "日本/大阪府". Empty string while nothing is selected. */
export const areaPath = (value: AreaEntry[], keyMap: KeyMap): string => {
  const path = value.map((entry) => textOf(entry, keyMap)).join('/')
  return path === '-' ? '' : path
}

export const shortRegion = (path: string): string =>
  path
    .replace('中国台湾', '台湾')
    .replace('中國臺灣', '臺灣')
    .replace('中国香港', '香港')
    .replace('中國香港', '香港')
