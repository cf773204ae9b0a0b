import { localStorage } from '@/base/storage'
import { renderStrTemplate } from '@/base/text'
import type { ClickAction } from '@/config/stateTypes'
import { getBindDataStringByKey } from '@/utils/pageBind'

import type { BindData } from '../pageDesign'

export interface CategoryItem {
  title?: string
  url?: string
  link?: ClickAction
  /** A path into the page's data, or a text with "${path}" in it; what it gives stands in a badge. */
  bindDataKey?: string
  /** Shown whatever order the member has chosen. */
  fixedIcon?: boolean
}

interface Catalogue {
  categoryConfigs?: CategoryItem[]
  /** The member's own order of entries counts. */
  isEdit?: boolean
  /** Names the grid where that order is stored. */
  configKey?: string
}

/** The entries in the order that the member has chosen on this device, else as the shop has them. */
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

/** Consecutive slices; none for a size that is not at least 1. */
export function makeDataRows<Item>(items: Item[], size: unknown): Item[][] {
  const length = Math.floor(Number(size))
  if (!(length >= 1)) return []
  return Array.from({ length: Math.ceil(items.length / length) }, (_, row) =>
    items.slice(row * length, (row + 1) * length),
  )
}

/** What the badge of an entry says; the empty text, and 0, for no badge. */
export function badgeText(key: unknown, bindData: BindData): string | number {
  if (!key) return ''
  return typeof key === 'string' && key.includes('${')
    ? renderStrTemplate(key, bindData)
    : getBindDataStringByKey(bindData, String(key))
}
