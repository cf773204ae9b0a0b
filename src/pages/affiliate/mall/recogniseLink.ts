import { memberStorage } from '@/base/memberStorage'
import { pddDomains } from '@/config/site'
import { $t } from '@/i18n/language'
import { mallApi } from '@/services/mallApi'
import type { DistributionGoodsItem } from '@/services/mallApi/types'
import { showToast } from '@/utils/messages'
import { decodePddLinkData } from '@/utils/orderImport'
import { hidePageLoading, showPageLoading } from '@/utils/pageLoading'

/** `isShown`: whether the back end's error message has been shown. */
export type Recognised = { success: false; isTold?: true } | { success: true; data: DistributionGoodsItem }

const nothing: Recognised = { success: false }

function found(data: DistributionGoodsItem): Recognised {
  memberStorage.setItem('findItemData', JSON.stringify(data))
  return { success: true, data }
}

async function recognise(text: string): Promise<Recognised> {
  if (pddDomains.some((domain) => text.includes(domain))) {
    const item = await decodePddLinkData(text)
    return item ? found(item) : nothing
  }
  // Digits alone may be an item id on any marketplace.
  if (/^\d*$/.test(text)) return nothing

  const { success, msg, data } = await mallApi.shearPlateDistinguish({
    keyWord: text,
    pageSize: 2,
    pageNo: 0,
  })
  if (!success && msg) return { success: false, isTold: true }
  const item = data?.dataList?.[0]
  if (!item?.id && !item?.itemId) return nothing
  return found(item.itemUrl || !text.startsWith('http') ? item : { ...item, itemUrl: text })
}

/** Finds the goods behind a copied link or shared text. Shows a message if there are none. */
export async function decodeCommissionMallLink(text: string, showLoading = false): Promise<Recognised> {
  if (showLoading) showPageLoading()
  const result = await recognise(text).catch((error): Recognised => {
    console.warn('The link was not recognised:', String(error))
    return nothing
  })
  if (showLoading) hidePageLoading()
  if (!result.success && !result.isTold) showToast($t('messages.noData'))
  return result
}
