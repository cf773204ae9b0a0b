import { normalizeNumberInput, parseAmount } from '@/base/decimal'
import { createState } from '@/base/listeners'
import type { Warehouse } from '@/components/warehouse/warehouse'
import type { WebViewMessage } from '@/components/webview/webViewMessage'
import { $t } from '@/i18n/language'
import type { SubmitResult } from '@/services/createIdempotentSubmit'
import { getStore } from '@/store/store'
import { showToast } from '@/utils/messages'

import { saveRequest } from '../form/saveRequest'
import { chineseShipToLabels, shipToText } from '../form/shipTo'
import type { ItemMarket } from './itemMarket'
import { noFields, type Item, type ItemFields, type ItemSku } from './itemRules'

/** Timeout in ms for loading an item from its site. */
export const recognitionTimeoutMs = 40_000

/**
 * A link whose item is loading or has loaded. Each `number` gets a web view of its own, so that responses can't be
 * mixed up.
 */
export interface Recognition {
  number: number
  link: string
}

export interface ItemRequestState {
  recognition?: Recognition
  isRecognising: boolean
  item?: Item
  skuId: string
  fields: ItemFields
  warehouse?: Warehouse
  isSaving: boolean
}

const showMissing = (name: string) => void showToast($t('common.messages.pleaseInput', { text: $t(name) }))

/** State and rules of a purchase request that starts with a link. */
export function createItemRequest(market: ItemMarket) {
  let timer: ReturnType<typeof setTimeout> | undefined
  const { state, patch, get, subscribe } = createState<ItemRequestState>({
    isRecognising: false,
    skuId: '',
    fields: noFields,
    isSaving: false,
  })

  return {
    get,
    subscribe,
    end: () => clearTimeout(timer),

    recognise(text: string) {
      const { texts } = market
      if (!text.trim()) return showToast($t(texts.noLink))
      const link = market.findLink(text)
      if (!link) return showToast($t(texts.wrongLink))
      showToast($t(texts.started))
      const number = (state.recognition?.number ?? 0) + 1
      patch({ recognition: { number, link }, isRecognising: true, item: undefined, fields: noFields })
      clearTimeout(timer)
      timer = setTimeout(() => {
        patch({ isRecognising: false })
        market.showTimeout(link)
      }, recognitionTimeoutMs)
    },

    onMessage(message: WebViewMessage) {
      const parsed = market.parseMessage(message, state.item)
      if (!parsed) return
      clearTimeout(timer)
      const { message: messageKey, item, skuId = state.skuId, fields } = parsed
      patch({
        isRecognising: false,
        ...(item && { item, skuId, fields: { ...state.fields, ...fields } }),
      })
      showToast($t(messageKey))
    },

    /** Called if the site failed to load. The item may still arrive. */
    fail() {
      clearTimeout(timer)
      patch({ isRecognising: false })
      showToast($t(market.texts.loadFailed))
    },

    chooseSku(sku: ItemSku) {
      if (sku.stock !== 'free') return
      patch({ skuId: sku.id, fields: { ...state.fields, ...market.fieldsOfSku(sku) } })
      showToast(`已选择：${sku.text}`)
    },
    change: (fields: Partial<ItemFields>) => patch({ fields: { ...state.fields, ...fields } }),
    chooseWarehouse: (warehouse: Warehouse) => patch({ warehouse }),

    /** Submits the request. Returns `undefined` if it was not sent and the member has seen the reason. */
    async submit(): Promise<SubmitResult | undefined> {
      if (state.isSaving) return void showToast($t('common.pleaseClickOnlyOnce'))
      const { fields, item, recognition, warehouse } = state
      if (!parseAmount(fields.price)) return showMissing('waitPay.goodsPrice')
      if (!fields.name) return showMissing('waitPay.goodsTitle')
      if (!recognition) return showMissing('waitPay.goodsLink')
      if (!warehouse) return showMissing('waitPay.deliveryWarehouse')
      patch({ isSaving: true })
      try {
        return await saveRequest({
          handWork: 1,
          orderNo: null,
          itemPic: item?.pictures[0] ?? '',
          itemTitle: fields.name,
          itemLink: recognition.link,
          waitPayLink: '',
          // Removes thousands separators, which the back end can't parse.
          waitPayMoney: normalizeNumberInput(market.price(fields)),
          waitPayPicLink: market.summary(fields),
          address: shipToText(warehouse, chineseShipToLabels, getStore().user.memberCode),
          remark: fields.description,
          itemId: item?.itemId ?? '',
          orderSource: market.orderSource,
        })
      } finally {
        patch({ isSaving: false })
      }
    },
  }
}
