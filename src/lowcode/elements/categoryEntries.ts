import { localStorage } from '@/base/storage'
import { renderStrTemplate } from '@/base/text'
import type { ClickAction } from '@/config/stateTypes'
import { getBindDataStringByKey } from '@/utils/pageBind'

import type { BindData } from '../pageDesign'

export interface CategoryItem {
  title?: string
  url?: string
  link?: ClickAction
  /** Path in the page's data, or a template with "${path}". The result is shown in a badge. */
  bindDataKey?: string
  /** Whether the entry is shown even if the member's own arrangement leaves it out. */
  fixedIcon?: boolean
}

interface Catalogue {
  categoryConfigs?: CategoryItem[]
  /** Whether to use the member's arrangement of the entries. */
  isEdit?: boolean
  /** Part of the storage key of this arrangement. */
  configKey?: string
}

/** The entries as the member has arranged them on this device, or as the shop has. */
export function orderedEntries({ categoryConfigs = [], isEdit, configKey }: Catalogue): CategoryItem[] {
  if (!isEdit || !configKey) return categoryConfigs
  const stored = localStorage.getItem(`grid-category-editor-${configKey}`)
  const titles = stored ? stored.split('_._') : categoryConfigs.map(({ title = '' }) => title)
  const byTitle = new Map(categoryConfigs.map((entry) => [entry.title ?? '', entry]))
  return [
    ...titles.flatMap((title) => byTitle.get(title) ?? []),
    ...categoryConfigs.filter(({ fixedIcon, title = '' }) => fixedIcon && !titles.includes(title)),
  ]
}

/** Splits a list into rows of equal length. No rows if `size` is less than 1. */
export function makeDataRows<Item>(items: Item[], size: unknown): Item[][] {
  const length = Math.floor(Number(size))
  if (!(length >= 1)) return []
  return Array.from({ length: Math.ceil(items.length / length) }, (_, row) =>
    items.slice(row * length, (row + 1) * length),
  )
}

/** The text of an entry's badge. Empty string or 0: no badge. */
export function badgeText(key: unknown, bindData: BindData): string | number {
  if (!key) return ''
  return typeof key === 'string' && key.includes('${')
    ? renderStrTemplate(key, bindData)
    : getBindDataStringByKey(bindData, String(key))
}
