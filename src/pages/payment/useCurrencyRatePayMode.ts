/*
 * Loads exchange rates from the yuan in two separate ways. `getShopRate` fetches the shop's own
 * list, which the hook also exposes as a map by currency pair, while `getPayModeCurrencyRateData`
 * asks for one currency at a time and keys its map by the target currency alone. Both return what
 * they loaded as well as storing it, and failures are logged instead of thrown.
 */
import { useState } from 'react'

import { getShopId } from '@/config/site'
import type { ShopCurrencyRate } from '@/config/stateTypes'
import { $t } from '@/i18n/language'
import { mainApi } from '@/services/mainApi'

/** Exchange rates by currency pair, such as "CNY-TWD". */
export type ShopRateMap = Record<string, ShopCurrencyRate | undefined>

/** Exchange rates for the currencies of payment methods. Screens call `getShopRate` on mount. */
export function useCurrencyRatePayMode() {
  const [shopRateData, setShopRateData] = useState<ShopCurrencyRate[]>([])
  const [currencyDataMap, setCurrencyDataMap] = useState<ShopRateMap>({})

  const getShopRate = async (): Promise<ShopCurrencyRate[]> => {
    const param = { pageNo: 0, fromCurrencyCode: 'CNY', dealerShopId: getShopId(), pageSize: 100 }
    try {
      const reply = await mainApi.getShopRate({ param })
      const rates = reply?.success ? reply.data?.dataList : undefined
      if (rates) setShopRateData(rates)
      else console.warn('The exchange rates failed to load:', reply?.msg)
      // A failed load returns an empty list but leaves the rates of an earlier load in the state.
      return rates ?? []
    } catch (error) {
      console.warn('The exchange rates failed to load:', String(error))
      return []
    }
  }

  /** Loads the value of one yuan in each currency that is a key of `currencies`. */
  const getPayModeCurrencyRateData = async (currencies: object): Promise<ShopRateMap> => {
    const found: ShopRateMap = {}
    // The requests run one after another, and an error skips just its own currency.
    for (const toCurrencyCode of Object.keys(currencies)) {
      try {
        const reply = await mainApi.getShopRateCalc({
          fromCurrencyCode: 'CNY',
          toCurrencyCode,
          amount: 1,
        })
        const rate: ShopCurrencyRate | undefined = reply?.data?.dataList?.[0]
        // Drops a rate that is missing, zero or not a number: "4.5" is kept, "0" is not.
        if (rate?.toCurrencyCode && Number(rate.exchangeRate)) found[rate.toCurrencyCode] = rate
      } catch (error) {
        console.warn(`No exchange rate for ${toCurrencyCode}:`, String(error))
      }
    }
    // Replaces the whole map, so currencies of an earlier call disappear unless they are requested
    // again.
    setCurrencyDataMap(found)
    return found
  }

  return {
    shopRateData,
    shopRateDataMap: Object.fromEntries(
      shopRateData.map((rate) => [`${rate.fromCurrencyCode}-${rate.toCurrencyCode}`, rate]),
    ) as ShopRateMap,
    currencyDataMap,
    serviceChargeTypeLabelMap: { rate: $t('text.byRateType'), fix: $t('text.byFixType') },
    getShopRate,
    getPayModeCurrencyRateData,
  }
}
