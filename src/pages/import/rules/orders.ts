import { addition, division } from '@/base/decimal'
import { textOf, type WebViewMessage } from '@/components/webview/webViewMessage'

import type { ImportRules, PageNews } from './imports'

/** An order as the marketplace's page has it: any field may be missing or of another kind. */
export type MarketOrder = Record<string, unknown>

/** An order as the submit screen takes it over. */
export interface ThirdPartyImportOrder {
  goodsName: string
  /** Yuan. */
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
  /** `tested` says whether the order is closed; some pages tell that by a code. */
  status: { shown: string; tested: string }
  lines: GoodsLine[]
}

/** What the pages say about the member's sign-in. */
export const signInNews = ({ type, data }: WebViewMessage): PageNews<MarketOrder> => ({
  needsPage: type === 'findLoginIframe' && typeof data === 'boolean' ? data : undefined,
  hasLostToken: type === 'tokenError',
})

/** All that tells one marketplace's orders from another's. */
export interface OrderRules extends ImportRules<MarketOrder, ThirdPartyImportOrder> {
  view: (order: MarketOrder) => OrderView
  /** Statuses are also closed by these codes, not only by the words of the member's language. */
  hasStatusCodes: boolean
}

/** 0 when missing; not a number when it is something else. */
export const numberOf = (value: unknown) => Number(textOf(value))

export const sumOf = (values: number[]) => values.reduce((sum, value) => addition(sum, value), 0)

export const yuan = (fen: number) => Number(division(fen, 100))

/** The submit screen starts from 1 where nothing sensible is known. */
export const orOne = (value: number): number | '1' => (Number.isFinite(value) && value !== 0 ? value : '1')

/** As short as it can be written; a dash where the page gave no number. */
export const plainNumber = (value: number) => (Number.isFinite(value) ? String(value) : '--')

export const quantityOf = (value: unknown) => (textOf(value) ? plainNumber(numberOf(value)) : '1')

export const unnamedGoods = '快递包裹'
