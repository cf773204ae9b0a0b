import { mainApi } from '@/services/mainApi'
import type { ApiResponse } from '@/services/response'
import { retryOnce } from '@/services/retryOnce'

import { readPageDesign, type PageDesign } from './pageDesign'

export interface DesignAddress {
  id?: string | number
  url?: string
}

/** Designs of custom layouts, kept for the life of the app. Every layout with the same key only reads them. */
export const customerLayoutCacheMap = new Map<string, PageDesign>()

export const layoutKey = ({ id = '', url = '' }: DesignAddress) => `${id}-${url}`

/** Designs rarely change: a page that is opened again, or a reply that brings nothing new, needs no second reading. */
const latest = new Map<string, PageDesign>()
const mostKept = 30

/** A design as JSON text; nothing when there is none in it. */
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

/** The shop's current design of a page, and the reply that held it. */
export async function fetchPageDesign({ id, url }: DesignAddress) {
  const query = { ...(url && { url }), ...(id && { id }), pageNo: 1, pageSize: 1 }
  const reply = await retryOnce((how) => mainApi.getActivePage(query, how))
  const record = reply.data?.dataList?.[0]
  return { reply: reply as ApiResponse, record, design: parsePageDesign(record?.areaData) }
}

const inFlight = new Map<string, ReturnType<typeof fetchPageDesign>>()

/** Many cards of one list may want the same layout at once: it is fetched once. */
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
