/*
 * Lists the currencies a member can switch to and stores the one picked. `chooseCurrency` takes
 * the rates and the current currency from the store, has `currencyOptions` turn them into sorted
 * texts, and shows these in an action sheet. The sheet reports only an index, so the options must
 * keep the order in which their texts were passed.
 */
import { division, formatDecimal } from '@/base/decimal'
import type { ShopCurrencyRate } from '@/config/stateTypes'
import { $t } from '@/i18n/language'
import { setSelectedCurrencyCode } from '@/store/app'
import { getStore, store } from '@/store/store'
import { showActionSheet, showAlert } from '@/utils/messages'

export interface CurrencyOption {
  code: string
  text: string
}

/**
 * Returns the currencies that members can select, each with its exchange rate from the current currency. The shop's
 * exchange rates are from yuan. `extraCode` is included even without a rate.
 */
export function currencyOptions(
  rates: ShopCurrencyRate[],
  current: string,
  extraCode?: string | null,
): CurrencyOption[] {
  const fromYuan = (code: string) =>
    rates.find((rate) => rate.fromCurrencyCode === 'CNY' && rate.toCurrencyCode === code)?.exchangeRate
  // Divides the other rates: at 0.14 USD and 4.5 TWD per yuan, 1 USD is 4.5 / 0.14 = 32.1429 TWD.
  // For yuan it is 1.
  const base = (current !== 'CNY' && Number(fromYuan(current))) || 1
  // The set drops repeats, such as an `extraCode` that also has a rate.
  const codes = new Set([extraCode, ...rates.map((rate) => rate.toCurrencyCode)])
  return [...codes]
    .filter((code): code is string => Boolean(code))
    .sort()
    .map((code) => {
      // The current currency is divided by itself, so it shows 1 even if it is yuan without a rate
      // of its own.
      const rate = code === current ? base : fromYuan(code)
      if (!rate) return { code, text: code }
      const value = formatDecimal(division(rate, base) as number, 4)
      return { code, text: `${code} (1 ${current} = ${value} ${code})` }
    })
}

const currentCurrency = () => {
  const { selectedCurrencyCode, shopInfor } = getStore().app
  return selectedCurrencyCode || shopInfor.defaultCurrencyCode || 'CNY'
}

export function chooseCurrency(extraCode?: string | null) {
  const { currencyList } = getStore().app
  if (!currencyList?.length) return showAlert($t('common.tip'), '币种列表为空')
  const current = currentCurrency()
  const options = currencyOptions(currencyList, current, extraCode)
  if (!options.length) return showAlert($t('common.tip'), '没有可用的币种')
  showActionSheet({
    itemList: options.map(({ text }) => text),
    success: ({ tapIndex }) => {
      const { code } = options[tapIndex]
      // Picking the current currency again dispatches nothing.
      if (code !== current) store.dispatch(setSelectedCurrencyCode(code))
    },
  })
}
