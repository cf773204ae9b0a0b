import { parseAmount } from '@/base/decimal'
import { payTypes, parseOtherConfig } from '@/pages/payment/payMethods'
import { newEntryRules, createIdempotentSubmit } from '@/services/createIdempotentSubmit'
import { unwrapData, type ApiResponse } from '@/services/response'
import { retryOnce } from '@/services/retryOnce'
import { mainApi } from '@/services/mainApi'
import type { Amount, OfflineRechargeApply } from '@/services/mainApi/types'
import { transferKeysConfigToSetMap } from '@/services/translation'
import { withShopLoaded } from '@/store/shopRecord'
import { getStore } from '@/store/store'
import { refreshExchangeRates } from '@/utils/currency'

// Members top up the balance by a transfer to the shop's bank account, and submit an image of the voucher.

export interface PaymentInfo {
  bankDetails?: {
    bankLogo?: string
    bankName?: string
    accountName?: string
    accountNumber?: string
    branchName?: string
  }
  qrCode?: { imageURL?: string }
  notes?: string
  isRequiredEmail?: boolean
  isRequiredCompanyIdCard?: boolean
  emailPlaceholder?: string
}

export interface BankTransfer {
  info: PaymentInfo
  /** Currency of the shop's bank account. */
  payCurrencyCode?: string
  /** Whether amounts can be entered in the display currency, with current exchange rates. */
  isConvertible: boolean
}

export async function loadBankTransfer(): Promise<ApiResponse<BankTransfer>> {
  const loading = withShopLoaded(() => mainApi.geyShopPayMode({ param: { payType: payTypes.offline } }))
  const { selectedCurrencyCode, shopInfor } = getStore().app
  const isShopCurrency = selectedCurrencyCode === shopInfor.defaultCurrencyCode
  // Members transfer the amount that the form shows, so the form needs current exchange rates.
  const [{ success, msg, data }, rates] = await Promise.all([
    loading,
    isShopCurrency ? [] : refreshExchangeRates(),
  ])
  if (!success) return { success: false, msg }
  const row = data?.dataList?.[0]
  const info = row && parseOtherConfig<{ paymentInfo?: PaymentInfo }>(row)?.paymentInfo
  if (!info) return { success: false }
  return transferKeysConfigToSetMap(
    { transferKeysConfig: [['data', 'info', 'notes']], isSystemText: 1 },
    {
      success,
      data: {
        info,
        payCurrencyCode: row.payCurrencyCode,
        isConvertible: isShopCurrency || Boolean(rates?.length),
      },
    },
  )
}

/** Caches the results of `load` by key, but not its errors. */
function cacheByKey<Result>(load: (key: string) => Promise<Result>) {
  const results = new Map<string, Promise<Result>>()
  return (key = '') => {
    const result = results.get(key) ?? load(key)
    results.set(key, result)
    result.catch(() => results.delete(key))
    return result
  }
}

/**
 * Creates functions that convert an amount to the currency of the shop's bank account. The converted amount is sent
 * with the application.
 */
export function createQuotes(toCurrencyCode?: string) {
  const loadRate = cacheByKey(async () => {
    const param = { pageNo: 0, pageSize: 20, fromCurrencyCode: 'CNY', toCurrencyCode, activeFlag: 1 }
    const rates = unwrapData(await retryOnce((options) => mainApi.getShopRate({ param }, options)))
    return rates?.dataList?.[0]?.id ?? ''
  })
  /**
   * Returns the id of the exchange rate, or an empty string after an error. An error must not block the transfer, since
   * the shop credits the amount that it receives.
   */
  const findRate = () =>
    loadRate().catch((error) => {
      console.warn('Failed to load the exchange rate of a bank transfer:', String(error))
      return ''
    })
  const calculate = cacheByKey(async (amount) => {
    const reply = await mainApi.getShopRateCalc({
      param: {
        id: await findRate(),
        fromCurrentValue: parseAmount(amount),
        toCurrentValue: null,
        activeFlag: 1,
      },
    })
    return (unwrapData(reply) as Amount) || '0'
  })
  return {
    findRate,
    /**
     * Returns the converted amount: an empty string without an exchange rate, "0" if the amount can't be calculated.
     */
    async quote(amount: string): Promise<Amount> {
      if (!parseAmount(amount)) return '0'
      if (!(await findRate())) return ''
      return calculate(amount).catch((error) => {
        console.warn('Failed to calculate the amount of a bank transfer:', String(error))
        return '0'
      })
    },
  }
}

/**
 * An amount as entered: on the previous screen in the shop's currency, on this screen in the currency of the amount
 * field.
 */
export interface EnteredAmount {
  text: string
  currency: string
}

type Convert = (from: string, to: string, amount: Amount) => number

/** Returns the amount for the field, and the amount to credit in the shop's currency. */
export function rechargeAmounts(entered: EnteredAmount, shop: string, field: string, convert: Convert) {
  const amountIn = (currency: string) =>
    String(convert(entered.currency, currency, parseAmount(entered.text) ?? 0))
  return {
    shown: entered.currency === field || !entered.text ? entered.text : amountIn(field),
    rechargeAmount: entered.currency === shop ? entered.text : amountIn(shop),
  }
}

/** If one of these fields has changed, the next submit is a corrected application, not a retry. */
type ApplicationInput = Pick<
  OfflineRechargeApply,
  'rechargeAmount' | 'rechargeImageUrl' | 'email' | 'companyIdCard'
>

const withoutToast = { quiet: true }

const addApplication = createIdempotentSubmit({
  key: 'bank transfer',
  ...newEntryRules({
    async list(_: ApplicationInput) {
      const param = { pageNo: 0, pageSize: 20 }
      const options = { ...withoutToast, untranslated: true }
      return unwrapData(await mainApi.queryOfflineRechargeApplyOnPage({ param }, options))?.dataList ?? []
    },
    idOf: ({ id, orderCode }) => id ?? orderCode,
    // Each uploaded voucher has a URL of its own.
    find: (added, { rechargeImageUrl }) => added.find((one) => one.rechargeImageUrl === rechargeImageUrl),
  }),
})

/** Submits an application, without duplicates after a lost response. */
export function submitApplication(application: OfflineRechargeApply) {
  const { rechargeAmount, rechargeImageUrl, email, companyIdCard } = application
  return addApplication({ rechargeAmount, rechargeImageUrl, email, companyIdCard }, () =>
    mainApi.applyOfflineRecharge({ param: application }, withoutToast),
  )
}
