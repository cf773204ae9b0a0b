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

// The balance is topped up by a transfer to the shop's bank account. The shop credits it once it has seen the money;
// the member files the transfer with a picture of its voucher.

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
  /** The currency of the shop's account. */
  payCurrencyCode?: string
  /** Whether amounts can stand in the member's own currency, at the rate of today. */
  isConvertible: boolean
}

export async function findBankTransfer(): Promise<ApiResponse<BankTransfer>> {
  const asked = withShopLoaded(() => mainApi.geyShopPayMode({ param: { payType: payTypes.offline } }))
  const { selectedCurrencyCode, shopInfor } = getStore().app
  const isShops = selectedCurrencyCode === shopInfor.defaultCurrencyCode
  // Members transfer the amount that the form names.
  const [{ success, msg, data }, rates] = await Promise.all([asked, isShops ? [] : refreshExchangeRates()])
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
        isConvertible: isShops || Boolean(rates?.length),
      },
    },
  )
}

/** Asks once for each key; what failed is asked again. */
function askOnce<Answer>(ask: (key: string) => Promise<Answer>) {
  const answers = new Map<string, Promise<Answer>>()
  return (key = '') => {
    const answer = answers.get(key) ?? ask(key)
    answers.set(key, answer)
    answer.catch(() => answers.delete(key))
    return answer
  }
}

/** What reaches the shop's account, as the back end calculates it. The application carries it along. */
export function createQuotes(toCurrencyCode?: string) {
  const askRate = askOnce(async () => {
    const param = { pageNo: 0, pageSize: 20, fromCurrencyCode: 'CNY', toCurrencyCode, activeFlag: 1 }
    const rates = unwrapData(await retryOnce((how) => mainApi.getShopRate({ param }, how)))
    return rates?.dataList?.[0]?.id ?? ''
  })
  /** The shop credits what it sees on its account: no transfer has to wait for a rate. */
  const findRate = () =>
    askRate().catch((error) => {
      console.warn('The rate of the transfer is not known:', String(error))
      return ''
    })
  const calculate = askOnce(async (amount) => {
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
    /** Empty without a rate, "0" where the back end gives no amount. */
    async quote(amount: string): Promise<Amount> {
      if (!parseAmount(amount)) return '0'
      if (!(await findRate())) return ''
      return calculate(amount).catch((error) => {
        console.warn('The transferred amount was not calculated:', String(error))
        return '0'
      })
    },
  }
}

/** An amount as the member gave it: on the screen before in the shop's currency, here in the one that he thinks in. */
export interface GivenAmount {
  text: string
  currency: string
}

type Convert = (from: string, to: string, amount: Amount) => number

/** What stands in the field, and what the balance will grow by. */
export function rechargeAmounts(given: GivenAmount, shop: string, field: string, convert: Convert) {
  const amountIn = (currency: string) =>
    String(convert(given.currency, currency, parseAmount(given.text) ?? 0))
  return {
    shown: given.currency === field || !given.text ? given.text : amountIn(field),
    rechargeAmount: given.currency === shop ? given.text : amountIn(shop),
  }
}

/** What tells one application from a corrected one. */
type Typed = Pick<OfflineRechargeApply, 'rechargeAmount' | 'rechargeImageUrl' | 'email' | 'companyIdCard'>

const quietly = { quiet: true }

const addApplication = createIdempotentSubmit({
  key: 'bank transfer',
  ...newEntryRules({
    async list(_: Typed) {
      const param = { pageNo: 0, pageSize: 20 }
      return unwrapData(await mainApi.queryOfflineRechargeApplyOnPage({ param }, quietly))?.dataList ?? []
    },
    idOf: ({ id, orderCode }) => id ?? orderCode,
    // Each voucher is a file of its own.
    find: (added, { rechargeImageUrl }) => added.find((one) => one.rechargeImageUrl === rechargeImageUrl),
  }),
})

/** Files an application, once. */
export function fileApplication(application: OfflineRechargeApply) {
  const { rechargeAmount, rechargeImageUrl, email, companyIdCard } = application
  return addApplication({ rechargeAmount, rechargeImageUrl, email, companyIdCard }, () =>
    mainApi.applyOfflineRecharge({ param: application }, quietly),
  )
}
