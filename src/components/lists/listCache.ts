import { memberStorage } from '@/base/memberStorage'

function hashOf(text: string) {
  let hash = 0
  for (let index = 0; index < text.length; index++) hash = (hash * 31 + text.charCodeAt(index)) | 0
  return Math.abs(hash)
}

/**
 * Returns the storage key of a list's first page: the list's name, or a hash of its query. `memberStorage` separates
 * the lists of different members, as many depend on their interests.
 */
export const listCacheKey = (query: object, name?: string) =>
  `useList_cache_${name || hashOf(JSON.stringify(query))}`

export function readListCache<Row>(key: string): Row[] {
  try {
    const rows: unknown = JSON.parse(memberStorage.getItem(key) ?? 'null')
    if (!Array.isArray(rows) || rows.length === 0) return []
    console.log('useList: 使用缓存数据初始化', key, rows.length)
    return rows
  } catch (error) {
    console.warn('Failed to get cache data:', String(error))
    return []
  }
}

export function storeListCache(key: string, rows: unknown[]) {
  try {
    memberStorage.setItem(key, JSON.stringify(rows))
    console.log('useList: 缓存数据已更新', key, rows.length)
  } catch (error) {
    console.warn('Failed to save cache data:', String(error))
  }
}

export function removeListCache(key: string) {
  try {
    memberStorage.removeItem(key)
  } catch (error) {
    console.warn('Failed to clear cache data:', String(error))
  }
}
