import { useState } from 'react'

import { parseFlag } from '@/base/json'
import { hasToken } from '@/base/session'
import { useBusy } from '@/components/useBusy'
import { useLoad } from '@/components/useLoad'
import { $t } from '@/i18n/language'
import type { Id } from '@/services/mainApi/types'
import { mallApi } from '@/services/mallApi'
import { copyText } from '@/utils/copyText'
import { showError } from '@/utils/errors'
import { showToast } from '@/utils/messages'
import { openSignIn } from '@/utils/signInPrompt'

import { readTappedGoods } from './rebatedGoods'
import { loadPromotionLink, isKnownAtMall, rebateMarket } from './rebateMarkets'

/** Loads an affiliate item. Until then, returns the data that the previous screen has stored. */
export function useRebatedGoods(itemId: Id | undefined, type: string | undefined) {
  const market = rebateMarket(type)
  const [handed] = useState(() => readTappedGoods(itemId))
  const detail = useLoad(() => (itemId ? market.getDetail({ itemId }) : undefined), [itemId, type])
  // Without `itemId`, which all requests need, stored data is only shown while the item loads.
  const known = detail.loading || handed?.itemId ? handed : undefined
  const goods = detail.data ?? known

  const settled = detail.loading ? undefined : goods
  const link = useLoad(() => {
    if (!settled || !isKnownAtMall()) return
    return loadPromotionLink(type, settled).then((data) => ({ success: true, data }))
  }, [settled?.itemId])
  const [, runCopy] = useBusy()

  const [chosen, setChosen] = useState<boolean>()
  const isKept = chosen ?? parseFlag(goods?.isCollect)
  const [, runKeep] = useBusy()

  async function newShareText() {
    if (!itemId) return
    const { data } = await market.getDetail({ itemId })
    const fresh = data ?? goods
    return fresh && isKnownAtMall() ? market.sharing.textIn(await loadPromotionLink(type, fresh)) : undefined
  }

  async function keep(itemId: Id) {
    try {
      const { success } = await (isKept
        ? mallApi.cancelUserCollect({ itemId })
        : mallApi.insertUserCollect({ itemId, source: market.source }))
      if (!success) return
      setChosen(!isKept)
      showToast($t(isKept ? 'goods.collectCancel' : 'goods.collectSuccess'))
    } catch (error) {
      showError(error)
    }
  }

  return {
    goods,
    isKept,
    loading: detail.loading,
    error: detail.error,
    reload: detail.reload,
    /** Copies the text that leads buyers to the item. */
    copyShareText() {
      if (!hasToken()) return openSignIn()
      void runCopy(async () => {
        const text = market.sharing.textIn(link.data) || (await newShareText().catch(() => undefined))
        if (text) await copyText(text)
        else showToast($t(market.sharing.failure))
      })
    },
    toggleKept() {
      if (!hasToken()) openSignIn()
      else if (goods?.itemId) void runKeep(() => keep(goods.itemId!))
    },
  }
}
