import { $t } from '@/i18n/language'
import { mallApi } from '@/services/mallApi'
import type { MallCartAddItem } from '@/services/mallApi/types'
import { getTransfersTextByKey } from '@/services/translation'
import { tellFailure } from '@/utils/failures'
import { showAlert, showToast } from '@/utils/messages'

/** What is on its way into the cart: a second tap does not put it there twice. */
const underWay = new Set<string>()

/** Puts lines into the member's cart and says how that went; true when they lie there. */
export async function addToCart(lines: MallCartAddItem[]): Promise<boolean> {
  const load = JSON.stringify(lines)
  if (underWay.has(load)) return false
  underWay.add(load)
  try {
    const reply = await mallApi.tbGlobalAddItemsToCart({ param: lines }, { quiet: true })
    if (reply.success) showToast($t('common.addToCartSuccess'))
    else showAlert('', getTransfersTextByKey(reply.msg) || $t('common.orderFailed'))
    return Boolean(reply.success)
  } catch (error) {
    tellFailure(error, 'messages.serviceErr')
    return false
  } finally {
    underWay.delete(load)
  }
}
