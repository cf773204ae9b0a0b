import { withoutNullFields } from '@/base/json'
import { mainApi } from '@/services/mainApi'
import type { ApiResponse } from '@/services/response'
import { retryOnce } from '@/services/retryOnce'

import { normalizePageDesign, type PageDesign } from './pageDesign'

export interface DesignSource {
  id?: string | number
  url?: string
}

/** Designs of custom layouts, cached until the app restarts. Later layouts with the same key send no request. */
export const customerLayoutCacheMap = new Map<string, PageDesign>()

export const layoutKey = ({ id = '', url = '' }: DesignSource) => `${id}-${url}`

/** Parsed designs by their JSON. Designs rarely change, so most of them have been parsed before. */
const parsedDesigns = new Map<string, PageDesign>()
const maxParsedDesigns = 30

/** Parses the JSON of a page design. `undefined` if it is invalid or has no page. */
export function parsePageDesign(text: string | null | undefined): PageDesign | undefined {
  if (!text) return
  const known = parsedDesigns.get(text)
  if (known) return known
  try {
    const design = normalizePageDesign(JSON.parse(text, withoutNullFields))
    if (!design) console.warn('A page design has no page')
    else parsedDesigns.set(text, design)
    if (parsedDesigns.size > maxParsedDesigns) parsedDesigns.delete(parsedDesigns.keys().next().value!)
    return design
  } catch (error) {
    console.warn('A page design cannot be read:', String(error))
  }
}

export async function fetchPageDesign({ id, url }: DesignSource) {
  const query = { ...(url && { url }), ...(id && { id }), pageNo: 1, pageSize: 1 }
  const reply = await retryOnce((options) => mainApi.getActivePage(query, options))
  const record = reply.data?.dataList?.[0]
  return { reply: reply as ApiResponse, record, design: parsePageDesign(record?.areaData) }
}

const inFlight = new Map<string, ReturnType<typeof fetchPageDesign>>()

/** Loads a custom layout. Cards with the same layout share one request. */
export function fetchLayout(source: DesignSource) {
  const key = layoutKey(source)
  const known = inFlight.get(key)
  if (known) return known
  const request = fetchPageDesign(source)
    .then((response) => {
      if (response.design) customerLayoutCacheMap.set(key, response.design)
      return response
    })
    .finally(() => inFlight.delete(key))
  inFlight.set(key, request)
  return request
}
