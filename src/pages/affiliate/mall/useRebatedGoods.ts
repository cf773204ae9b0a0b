import { useRef, useState } from 'react'

import { parseFlag } from '@/base/json'
import { hasToken } from '@/base/session'
import { useBusy } from '@/components/useBusy'
import { useLoad } from '@/components/useLoad'
import { useOnRefocus } from '@/components/useOnRefocus'
import { $t } from '@/i18n/language'
import type { Id } from '@/services/mainApi/types'
import { mallApi } from '@/services/mallApi'
import { copyText } from '@/utils/copyText'
import { showError } from '@/utils/errors'
import { showToast } from '@/utils/messages'
import { openSignIn } from '@/utils/signInPrompt'

import { readTappedGoods } from './rebatedGoods'
import { loadPromotionLink, hasMallAccount, rebateMarket } from './rebateMarkets'

/** Loads an affiliate item. While it loads, returns the data that the previous screen has stored. */
export function useRebatedGoods(itemId: Id | undefined, type: string | undefined) {
  const market = rebateMarket(type)
  const [stored] = useState(() => readTappedGoods(itemId))
  const isLoadedAsVisitor = useRef(false)
  const detail = useLoad(() => {
    isLoadedAsVisitor.current = !hasToken()
    return itemId ? market.getDetail({ itemId }) : undefined
  }, [itemId, type])
  // Stored data without `itemId` is only shown while the item loads, since all requests need `itemId`.
  const initial = detail.loading || stored?.itemId ? stored : undefined
  const goods = detail.data ?? initial

  const loadedGoods = detail.loading ? undefined : goods
  const link = useLoad(() => {
    if (!loadedGoods || !hasMallAccount()) return
    return loadPromotionLink(type, loadedGoods).then((data) => ({ success: true, data }))
  }, [loadedGoods?.itemId])
  const [, runCopy] = useBusy()

  const [toggled, setToggled] = useState<boolean>()
  const isFavourite = toggled ?? parseFlag(goods?.isCollect)
  const [, runFavourite] = useBusy()
  // After a sign-in, the item may be a favourite. Presses on the star have to wait, or they could save it twice.
  useOnRefocus(() => {
    if (isLoadedAsVisitor.current && hasToken()) void runFavourite(detail.reload)
  })

  async function newShareText() {
    if (!itemId) return
    const { data } = await market.getDetail({ itemId })
    const currentGoods = data ?? goods
    return currentGoods && hasMallAccount()
      ? market.sharing.findText(await loadPromotionLink(type, currentGoods))
      : undefined
  }

  async function changeFavourite(itemId: Id) {
    try {
      const { success } = await (isFavourite
        ? mallApi.cancelUserCollect({ itemId })
        : mallApi.insertUserCollect({ itemId, source: market.source }))
      if (!success) return
      setToggled(!isFavourite)
      showToast($t(isFavourite ? 'goods.collectCancel' : 'goods.collectSuccess'))
    } catch (error) {
      showError(error)
    }
  }

  return {
    goods,
    isFavourite,
    loading: detail.loading,
    error: detail.error,
    reload: detail.reload,
    /** Copies the text that leads buyers to the item. */
    copyShareText() {
      if (!hasToken()) return openSignIn()
      void runCopy(async () => {
        const text = market.sharing.findText(link.data) || (await newShareText().catch(() => undefined))
        if (text) await copyText(text)
        else showToast($t(market.sharing.errorKey))
      })
    },
    toggleFavourite() {
      if (!hasToken()) openSignIn()
      else if (goods?.itemId) void runFavourite(() => changeFavourite(goods.itemId!))
    },
  }
}
