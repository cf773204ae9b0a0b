import { $t } from '@/i18n/language'
import { paidText, type KindKeywords } from '@/pages/wallet/balanceFlow'
import type { BalanceFlow } from '@/services/mainApi/types'

/** Codes of the balance changes for which shops issue invoices: top-ups. */
export const invoicedTypes = [13, 17, 24]

/** Keywords for `flowKind`: here, remarks are in the member's language or in Chinese, and payments come first. */
export const movementKeywords = (): KindKeywords => [
  [$t('invoice.pay'), 'pay'],
  [$t('invoice.recharge'), 'recharge'],
  ['支付', 'pay'],
  ['充值', 'recharge'],
]

const isSet = (amount: unknown) => Boolean(Number(amount))

/** Describes fee and exchange rate of a top-up, one per line. */
export function costText(flow: BalanceFlow): string {
  const fee = isSet(flow.serviceChargeFee) ? `${$t('invoice.fee')}:${flow.serviceChargeFee} CNY` : ''
  const rate = isSet(flow.exchangeRate)
    ? `${$t('invoice.rate')}: (1:${flow.exchangeRate}) ${paidText(flow)}`
    : ''
  return [fee, rate].filter(Boolean).join('\n')
}
