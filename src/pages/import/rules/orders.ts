import { addition, division } from '@/base/decimal'
import { textOf, type WebViewMessage } from '@/components/webview/webViewMessage'

import type { ImportRules, SiteMessage } from './imports'

/** An order from a marketplace site. Untrusted: any field may be missing or of another type. */
export type MarketOrder = Record<string, unknown>

/** An order for the submit screen. */
export interface ThirdPartyImportOrder {
  goodsName: string
  /** In yuan. */
  goodsPrice: number | '1'
  goodsAccount: number | '1'
  expressName: string
  expressNo: string
  orderNo: string
}

export interface GoodsLine {
  picture: string
  name: string
  spec: string
  price: string
  quantity: string
}

export interface OrderView {
  waybill?: string
  /**
   * `shown` is the text for the member. `tested` is used to recognise closed orders: a status code, if the site has
   * one.
   */
  status: { shown: string; tested: string }
  lines: GoodsLine[]
}

/** Reads the member's sign-in state from a message. */
export const parseSignInState = ({ type, data }: WebViewMessage): SiteMessage<MarketOrder> => ({
  needsSignIn: type === 'findLoginIframe' && typeof data === 'boolean' ? data : undefined,
  hasTokenError: type === 'tokenError',
})

/** Rules for importing the orders of one marketplace. */
export interface OrderRules extends ImportRules<MarketOrder, ThirdPartyImportOrder> {
  view: (order: MarketOrder) => OrderView
  /** Whether `status.tested` may be a code, not only a text in the member's language. */
  hasStatusCodes: boolean
}

/** Returns 0 if the value is missing, and `NaN` if it is no number. */
export const numberOf = (value: unknown) => Number(textOf(value))

export const sumOf = (values: number[]) => values.reduce((sum, value) => addition(sum, value), 0)

export const yuan = (fen: number) => Number(division(fen, 100))

/** Replaces an unknown price or quantity by "1", the default of the submit screen. */
export const orOne = (value: number): number | '1' => (Number.isFinite(value) && value !== 0 ? value : '1')

export const plainNumber = (value: number) => (Number.isFinite(value) ? String(value) : '--')

export const quantityOf = (value: unknown) => (textOf(value) ? plainNumber(numberOf(value)) : '1')

export const unnamedGoods = '快递包裹'
