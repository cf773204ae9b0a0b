import { $t } from '@/i18n/language'
import { mallApi } from '@/services/mallApi'
import type { MallCartAddItem } from '@/services/mallApi/types'
import { sendOrLook } from '@/services/sendOrLook'
import { getTransfersTextByKey } from '@/services/translation'
import { tellFailure } from '@/utils/failures'
import { showAlert, showToast } from '@/utils/messages'

import { lineKey } from './lines'

/** What is on its way into the cart: a second tap does not put it there twice. */
const underWay = new Set<string>()

/** Whether the cart holds just as many as were to be added; with more than that, some lay there before. */
async function areInCart(lines: MallCartAddItem[]): Promise<boolean> {
  const { origin } = lines[0]
  const { data } = await mallApi.tbGlobalItemsToCartList({ param: { pageNo: 0, origin, pageSize: '300' } })
  const held = new Map(data?.dataList?.map((line) => [lineKey(line), Number(line.quantity)]))
  return lines.every((line) => held.get(lineKey(line)) === Number(line.quantity))
}

/** Puts lines into the member's cart and says how that went; true when they lie there. */
export async function addToCart(lines: MallCartAddItem[]): Promise<boolean> {
  const load = JSON.stringify(lines)
  if (underWay.has(load)) return false
  underWay.add(load)
  try {
    const reply = await sendOrLook(
      () => mallApi.tbGlobalAddItemsToCart({ param: lines }, { quiet: true }),
      () => areInCart(lines),
    )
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
