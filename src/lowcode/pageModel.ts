import { Platform } from 'react-native'

import { getSystemInfoSync } from '@/base/scale'
import { version } from '@/config/site'
import { currentLanguage } from '@/i18n/language'
import { getStore } from '@/store/store'
import { currencyRateNow } from '@/utils/currency'

import { designRates } from './designRates'
import type { BindData } from './pageDesign'

/**
 * Sets a field in the page's own part of the model, or in the part `pageKey`. Dots in `key` lead into nested records.
 */
export type ModelChange = [key: string, value: unknown, pageKey?: string]

const emptyFund = {
  depositReceived: 0,
  fundBalance: 0,
  integral: 0,
  prepareWithdrawalAmount: 0,
  totalCollectionAmount: 0,
  totalExpenditureAmount: 0,
  totalRechargeAmount: 0,
  totalWithdrawalAmount: 0,
}

/** Balance, coupons and orders as shown to visitors. */
export const visitorFigures: ModelChange[] = [
  ['qvClientFundInfo', {}],
  ['collectionFundUserInfo', emptyFund],
  ['unpaidOrderInfo', { totalAmount: 0, totalQty: 0 }],
  ['clientCouponTotal', 0],
  ['qebDataLoading', false],
]

/** The initial model, with everything that a design may show before the member's figures have loaded. */
export function makeBindModalData(pageKey: string, statusBar: number, initData: object = {}): BindData {
  const { app, user } = getStore()
  return {
    user,
    common: {
      userInfo: user,
      appInfo: app,
      userAmountInfo: {},
      version,
      isH5: Platform.OS === 'web',
      statusBar,
      locale: currentLanguage(),
      systemInfo: getSystemInfoSync(),
    },
    initPageKey: pageKey,
    [pageKey]: {
      clientCouponTotal: 0,
      qebDataLoading: false,
      totalData: {},
      loadingTotal: null,
      itemsNum: 0,
      collectionFundUserInfo: emptyFund,
      unpaidOrderInfo: { totalAmount: 0, totalQty: 0 },
      qvClientFundInfo: {},
      distributionMallInfo: { userLevelInfo: {} },
      ...initData,
      app,
      user,
    },
  }
}

/** Adds the balance in the currency that the member has selected. */
export function withConvertedBalance<Fund extends { id?: unknown; fundBalance?: any }>(fund: Fund) {
  const { selectedCurrencyCode, shopInfor } = getStore().app
  if (!fund.id || !selectedCurrencyCode) return fund
  const from = shopInfor.defaultCurrencyCode || 'CNY'
  const { convertCurrencyAmount } = designRates(currencyRateNow())
  const balance = convertCurrencyAmount(from, selectedCurrencyCode, fund.fundBalance || 0)
  return { ...fund, fundBalanceTransferSelectedCurrencyAmount: balance }
}

function withField(record: BindData | undefined, [name, ...rest]: string[], value: unknown): BindData {
  const inner = rest.length ? withField(record?.[name], rest, value) : value
  return { ...record, [name]: inner }
}

/**
 * Applies changes to the model, and updates member, shop and amounts. Unchanged parts keep their identity, so that
 * elements that show only unchanged parts don't re-render.
 */
export function changeModel(model: BindData, changes: ModelChange[]): BindData {
  const pageKey: string = model.initPageKey
  let next = model
  for (const [key, value, part = pageKey] of changes) {
    if (Object.hasOwn(next, part)) next = withField(next, [part, ...key.split('.')], value)
  }
  const { app, user } = getStore()
  const page = next[pageKey]
  return {
    ...next,
    user,
    common: {
      ...next.common,
      appInfo: app,
      userInfo: user,
      userAmountInfo: withConvertedBalance(next.common.userAmountInfo ?? {}),
      ...(page.userGroupName && { userGroupName: page.userGroupName }),
    },
    [pageKey]: { ...page, user },
  }
}
