import { memberStorage } from '@/base/memberStorage'
import { pddDomains } from '@/config/site'
import { $t } from '@/i18n/language'
import { mallApi } from '@/services/mallApi'
import type { DistributionGoodsItem } from '@/services/mallApi/types'
import { showToast } from '@/utils/messages'
import { decodePddLinkData } from '@/utils/orderImport'
import { hidePageLoading, showPageLoading } from '@/utils/pageLoading'

/** `isShown`: whether the back end's error message has been shown. */
export type Recognised = { success: false; isShown?: true } | { success: true; data: DistributionGoodsItem }

const notFound: Recognised = { success: false }

function found(data: DistributionGoodsItem): Recognised {
  memberStorage.setItem('findItemData', JSON.stringify(data))
  return { success: true, data }
}

async function recognise(text: string): Promise<Recognised> {
  if (pddDomains.some((domain) => text.includes(domain))) {
    const item = await decodePddLinkData(text)
    return item ? found(item) : notFound
  }
  // Text of digits only may be an item id on any marketplace.
  if (/^\d*$/.test(text)) return notFound

  const { success, msg, data } = await mallApi.shearPlateDistinguish({
    keyWord: text,
    pageSize: 2,
    pageNo: 0,
  })
  if (!success && msg) return { success: false, isShown: true }
  const item = data?.dataList?.[0]
  if (!item?.id && !item?.itemId) return notFound
  return found(item.itemUrl || !text.startsWith('http') ? item : { ...item, itemUrl: text })
}

/** Finds the goods behind a copied link or shared text. Shows a message if there are none. */
export async function decodeCommissionMallLink(text: string, showLoading = false): Promise<Recognised> {
  if (showLoading) showPageLoading()
  const result = await recognise(text).catch((error): Recognised => {
    console.warn('Failed to recognise a link:', String(error))
    return notFound
  })
  if (showLoading) hidePageLoading()
  if (!result.success && !result.isShown) showToast($t('messages.noData'))
  return result
}
