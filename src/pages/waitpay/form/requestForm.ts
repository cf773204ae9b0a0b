import { parseAmount, normalizeNumberInput } from '@/base/decimal'
import { isRecord, parseRecord } from '@/base/json'
import { createState } from '@/base/listeners'
import { createRaceGuard } from '@/base/raceGuard'
import { requireSameSession, createSessionCheck } from '@/base/session'
import { localStorage } from '@/base/storage'
import { textOf } from '@/components/webview/webViewMessage'
import type { Warehouse } from '@/components/warehouse/warehouse'
import { parseMarketplaceCode, type MarketplaceCode } from '@/config/marketplaceTable'
import { $t } from '@/i18n/language'
import type { SubmitResult } from '@/services/createIdempotentSubmit'
import type { Id } from '@/services/mainApi/types'
import type { WaitPayOrderSaveParam } from '@/services/mallApi/types'
import { getStore } from '@/store/store'
import { currencyRateNow, refreshExchangeRates } from '@/utils/currency'
import { showAlert, showToast } from '@/utils/messages'
import { navigationService } from '@/utils/navigationService'
import { promptSignIn, needsSignIn } from '@/utils/signInPrompt'

import { loadFunds, sumOfFunds, type Funds } from './funds'
import { findGoodsByLink, type BuyDirectlyOffer } from './findGoodsByLink'
import { saveRequest } from './saveRequest'
import { shipToLabels, shipToText } from './shipTo'

export const maxParametersLength = 1000
/** Timeout in ms: how long a submit waits for the goods behind a new link. */
const goodsTimeoutMs = 5000

export interface RequestFormKind {
  /** `localStorage` key of a prefilled form, which code outside of this screen may store. */
  prefillKey: string
  platform: MarketplaceCode
  /** Whether the item id is also sent as the order number. */
  sendsOrderNo: boolean
}

export interface RequestFields {
  itemLink: string
  /** Price in yuan, as entered. */
  price: string
  /** Parameters of the purchase: size, colour, quantity and so on. */
  waitPayPicLink: string
  title: string
  remark: string
  itemPic: string
}

/** Data about the goods behind a link. Only sent together with that link. */
interface LinkedGoods {
  itemLink: string
  itemId: Id
  waitPayLink: string
}

export interface RequestFormState {
  fields: RequestFields
  platform: MarketplaceCode
  offer?: BuyDirectlyOffer
  warehouse?: Warehouse
  funds: Funds
  isBusy: boolean
}

/** Untrusted values for the fields, from a prefilled form or a marketplace site. */
export type GoodsInput = Partial<Record<keyof RequestFields | 'itemId' | 'waitPayLink', unknown>>

const emptyFields: RequestFields = {
  itemLink: '',
  price: '',
  waitPayPicLink: '',
  title: '',
  remark: '',
  itemPic: '',
}

const parseLinkedGoods = ({ itemLink, itemId, waitPayLink }: GoodsInput): LinkedGoods => ({
  itemLink: textOf(itemLink),
  itemId: typeof itemId === 'number' ? itemId : textOf(itemId),
  waitPayLink: textOf(waitPayLink),
})

function readFields(input: GoodsInput, names = Object.keys(emptyFields) as (keyof RequestFields)[]) {
  const fields = Object.fromEntries(
    names.map((name) => [name, textOf(input[name])]),
  ) as Partial<RequestFields>
  // Removes thousands separators, which the back end can't parse.
  if (fields.price) fields.price = normalizeNumberInput(fields.price)
  if (fields.waitPayPicLink) fields.waitPayPicLink = fields.waitPayPicLink.slice(0, maxParametersLength)
  return fields
}

function readPrefill(key: string): (GoodsInput & { address?: unknown }) | undefined {
  const text = localStorage.getItem(key)
  if (!text) return undefined
  const prefill = parseRecord<GoodsInput & { address?: unknown }>(text)
  if (prefill) return prefill
  console.warn('Failed to parse the prefilled purchase request')
  localStorage.removeItem(key)
}

/** Returns the label key of the first missing or invalid field. */
export function validateRequest(
  { price, waitPayPicLink, title, itemLink }: RequestFields,
  hasWarehouse: boolean,
) {
  if (!parseAmount(price)) return 'waitPay.goodsPrice'
  if (!waitPayPicLink) return 'waitPay.purchaseParameters'
  if (!title) return 'waitPay.goodsTitle'
  if (!itemLink) return 'waitPay.goodsLink'
  if (!itemLink.includes('http')) return 'waitPay.correctGoodsLink'
  if (!hasWarehouse) return 'waitPay.deliveryWarehouse'
}

/** State and rules of the purchase request form. */
export function createRequestForm(
  kind: RequestFormKind,
  params: { orderSource?: unknown; itemLink?: unknown } = {},
) {
  const prefill = readPrefill(kind.prefillKey)
  const input = prefill ?? { itemLink: params.itemLink }
  const { state, patch, get, subscribe } = createState<RequestFormState>({
    fields: { ...emptyFields, ...readFields(input) },
    platform: prefill || !params.orderSource ? kind.platform : parseMarketplaceCode(params.orderSource),
    warehouse: isRecord(prefill?.address) ? prefill.address : undefined,
    funds: {},
    isBusy: false,
  })
  let goods = parseLinkedGoods(input)
  const startSearch = createRaceGuard()
  let search: Promise<void> | undefined
  let hasNewLink = false

  async function findGoods() {
    const isLatest = startSearch()
    const { itemLink } = state.fields
    const offer = await findGoodsByLink(itemLink, state.platform).catch((error) =>
      console.warn('Failed to load the goods of a link:', String(error)),
    )
    if (!offer || !isLatest() || state.fields.itemLink !== itemLink) return
    goods = { ...parseLinkedGoods({}), ...(goods.itemLink === itemLink && goods), itemLink, itemId: offer.id }
    patch({ offer })
  }
  function recogniseLink() {
    hasNewLink = false
    patch({ offer: undefined })
    search = findGoods()
    return search
  }

  async function refreshFunds() {
    const isSameSession = createSessionCheck()
    const { reason, ...funds } = await loadFunds()
    if (isSameSession()) patch({ funds })
    return { reason, funds }
  }

  /**
   * Returns whether the member can pay the price, as far as the app knows. Shows a message if not, or if their funds
   * failed to load.
   */
  async function isAffordable(price: number): Promise<boolean> {
    const { reason, funds } = await requireSameSession(refreshFunds())
    if (needsSignIn(reason)) {
      promptSignIn()
      return false
    }
    const total = () =>
      sumOfFunds(funds, getStore().app.shopInfor.defaultCurrencyCode || 'CNY', currencyRateNow())
    if (total().sum >= price) return true
    if (!total().isKnown) {
      showToast($t('common.messages.networkError'))
      return false
    }
    // The stored exchange rates may be missing or old. Without a rate, the back end decides.
    await requireSameSession(refreshExchangeRates())
    const { sum, isComplete } = total()
    if (sum >= price || !isComplete) return true
    showAlert($t('common.alert.prompt'), $t('WaitPay.insufficientBalance'), [
      { text: $t('common.cancel'), style: 'cancel' },
      { text: $t('common.toRecharge'), onPress: () => navigationService.navigate('Recharge') },
    ])
    return false
  }

  function request(
    { itemPic, title, itemLink, price, waitPayPicLink, remark }: RequestFields,
    orderSource: MarketplaceCode,
    warehouse: Warehouse,
  ): WaitPayOrderSaveParam {
    const { itemId, waitPayLink } = goods.itemLink === itemLink ? goods : parseLinkedGoods({})
    return {
      handWork: 1,
      ...(kind.sendsOrderNo && { orderNo: String(itemId) }),
      itemPic,
      itemTitle: title,
      itemLink,
      waitPayLink,
      waitPayMoney: price,
      waitPayPicLink,
      address: shipToText(warehouse, shipToLabels(), getStore().user.memberCode),
      remark,
      itemId,
      orderSource,
    }
  }

  return {
    get,
    subscribe,
    refreshFunds,
    recogniseLink,
    removePrefill: () => localStorage.removeItem(kind.prefillKey),

    change(fields: Partial<RequestFields>) {
      if (fields.itemLink !== undefined) hasNewLink = true
      patch({ fields: { ...state.fields, ...fields } })
    },
    choosePlatform: (platform: MarketplaceCode) => patch({ platform }),
    chooseWarehouse: (warehouse: Warehouse) => patch({ warehouse }),

    /** Fills the form with the data of an item. Remark and warehouse stay unchanged. */
    setGoods(item: GoodsInput) {
      goods = parseLinkedGoods(item)
      hasNewLink = false
      const names = ['itemPic', 'itemLink', 'title', 'price', 'waitPayPicLink'] as const
      const fields = { ...state.fields, ...readFields(item, [...names]) }
      patch({ fields: { ...fields, price: Number(fields.price) === 0 ? '' : fields.price } })
    },

    /** Submits the request. Returns `undefined` if it was not sent and the member has seen the reason. */
    async submit(): Promise<SubmitResult | undefined> {
      if (state.isBusy) return void showToast($t('common.pleaseClickOnlyOnce'))
      // Changes during the submit don't belong to this request.
      const { fields, platform, warehouse } = state
      const missingField = validateRequest(fields, Boolean(warehouse))
      if (missingField || !warehouse) {
        return void showToast($t('common.messages.pleaseInput', { text: $t(missingField!) }))
      }
      patch({ isBusy: true })
      let timer: ReturnType<typeof setTimeout> | undefined
      try {
        // Native: the submit button can be pressed before the link field has lost the focus.
        if (hasNewLink) void recogniseLink()
        const timeout = new Promise((resolve) => (timer = setTimeout(resolve, goodsTimeoutMs)))
        const [isCovered] = await requireSameSession(
          Promise.all([isAffordable(Number(fields.price)), Promise.race([search, timeout])]),
        )
        return isCovered ? await saveRequest(request(fields, platform, warehouse)) : undefined
      } catch (reason) {
        return { outcome: 'failed', reason }
      } finally {
        clearTimeout(timer)
        patch({ isBusy: false })
      }
    },
  }
}

export type RequestForm = ReturnType<typeof createRequestForm>
