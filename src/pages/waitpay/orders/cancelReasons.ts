import { $t } from '@/i18n/language'
import { showActionSheet } from '@/utils/messages'

const reasons = [
  'wrongWarehouseAddress',
  'insufficientBalance',
  'wrongProductInfo',
  'temporarilyNotNeeded',
  'otherReason',
]

/** Asks why something is cancelled; the back end is told the reason in the member's words. */
export function promptCancelReason(onReason: (reason: string, isOther: boolean) => void) {
  const itemList = reasons.map((name) => $t(`WaitPay.${name}`))
  showActionSheet({
    itemList,
    success: ({ tapIndex }) => onReason(itemList[tapIndex], tapIndex === itemList.length - 1),
  })
}
