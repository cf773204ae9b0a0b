import type { ApiResponse } from '@/services/response'
import { mainApi } from '@/services/mainApi'
import type { RouteQuote, ServiceCountry } from '@/services/mainApi/types'

// Country names that differ from those of the back end.
const countryNames: Record<string, string> = { 台湾: '臺灣' }
export const countryName = (name: string) => countryNames[name] ?? name

export interface CountryOption {
  key: string
  label: string
  value: string
  row: ServiceCountry
}

/** Extracts the list of countries from a response, which contains it at different levels. */
export function countryRows(reply: any): ServiceCountry[] {
  const list = reply?.data?.dataList ?? reply?.dataList ?? reply?.data
  return Array.isArray(list) ? list : []
}

/** Loads the countries to which the shop ships. */
export async function loadCountries(body: object = { param: {} }): Promise<ApiResponse<ServiceCountry[]>> {
  const reply = await mainApi.dealerShopServiceProductQueryCountryList(body)
  return { ...reply, data: reply?.success === false ? undefined : countryRows(reply) }
}

export const countryOption = (row: ServiceCountry): CountryOption => {
  const key = row.aliasName || row.country || row.code || '-'
  return { key, label: countryName(key), value: String(row.countryCode || row.code || row.id || '-'), row }
}

/** "1.5kg" becomes 1.5. */
export const parseWeight = (text: string) => Number(/^\s*\d*\.?\d*/.exec(text)?.[0] || 0) || 0

/** Groups routes by freight type, in the order of their first route. */
export function groupByFreight(quotes: RouteQuote[]): { freightType: string; quotes: RouteQuote[] }[] {
  const groups = new Map<string, RouteQuote[]>()
  for (const quote of quotes) {
    const type = quote.freightType || '其他'
    groups.set(type, [...(groups.get(type) ?? []), quote])
  }
  return [...groups].map(([freightType, rows]) => ({ freightType, quotes: rows }))
}
