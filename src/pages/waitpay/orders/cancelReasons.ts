import { $t } from '@/i18n/language'
import { showActionSheet } from '@/utils/messages'

const reasons = [
  'wrongWarehouseAddress',
  'insufficientBalance',
  'wrongProductInfo',
  'temporarilyNotNeeded',
  'otherReason',
]

/**
 * Asks for the reason of a cancellation. `onReason` receives the reason in the member's language, as the back end
 * stores it.
 */
export function promptCancelReason(onReason: (reason: string, isOther: boolean) => void) {
  const itemList = reasons.map((name) => $t(`WaitPay.${name}`))
  showActionSheet({
    itemList,
    success: ({ tapIndex }) => onReason(itemList[tapIndex], tapIndex === itemList.length - 1),
  })
}
