import { mainApi } from '@/services/mainApi'
import type { ApiResponse } from '@/services/response'
import { retryOnce } from '@/services/retryOnce'

import { readPageDesign, type PageDesign } from './pageDesign'

export interface DesignAddress {
  id?: string | number
  url?: string
}

/** Designs of custom layouts, cached until the app restarts. Later layouts with the same key send no request. */
export const customerLayoutCacheMap = new Map<string, PageDesign>()

export const layoutKey = ({ id = '', url = '' }: DesignAddress) => `${id}-${url}`

/** Parsed designs by their JSON. Designs rarely change, so most of them have been parsed before. */
const latest = new Map<string, PageDesign>()
const mostKept = 30

/** Parses the JSON of a page design. `undefined` if it is invalid or has no page. */
export function parsePageDesign(text: string | null | undefined): PageDesign | undefined {
  if (!text) return
  const known = latest.get(text)
  if (known) return known
  try {
    const design = readPageDesign(JSON.parse(text))
    if (!design) console.warn('A page design has no page')
    else latest.set(text, design)
    if (latest.size > mostKept) latest.delete(latest.keys().next().value!)
    return design
  } catch (error) {
    console.warn('A page design cannot be read:', String(error))
  }
}

/** Loads the shop's current design of a page. */
export async function fetchPageDesign({ id, url }: DesignAddress) {
  const query = { ...(url && { url }), ...(id && { id }), pageNo: 1, pageSize: 1 }
  const reply = await retryOnce((how) => mainApi.getActivePage(query, how))
  const record = reply.data?.dataList?.[0]
  return { reply: reply as ApiResponse, record, design: parsePageDesign(record?.areaData) }
}

const inFlight = new Map<string, ReturnType<typeof fetchPageDesign>>()

/** Loads a custom layout. Cards that need the same one share a request. */
export function fetchLayout(address: DesignAddress) {
  const key = layoutKey(address)
  const known = inFlight.get(key)
  if (known) return known
  const request = fetchPageDesign(address)
    .then((answer) => {
      if (answer.design) customerLayoutCacheMap.set(key, answer.design)
      return answer
    })
    .finally(() => inFlight.delete(key))
  inFlight.set(key, request)
  return request
}
