import { createAsyncThunk, createSlice, type PayloadAction } from '@reduxjs/toolkit'

import { symbolOfCurrency } from '@/base/currencyMath'
import { parseShopSettings } from '@/base/shopSettings'
import { localStorage } from '@/base/storage'
import type { AppSliceState, RemoteConfig, ShopCurrencyRate, ShopInfor, SiteInfo } from '@/config/stateTypes'

import { loadShopRates } from './shopRates'

export const SELECTED_CURRENCY_KEY = 'selected_currency_code'
export const CURRENCY_LIST_CACHE_KEY = 'currencyListCache'

export const fetchCurrencyList = createAsyncThunk<ShopCurrencyRate[], void, { rejectValue: string }>(
  'app/fetchCurrencyList',
  (_, { rejectWithValue }) =>
    loadShopRates().catch((error: Error) => rejectWithValue(error.message || '获取币种列表出错')),
)

const initialState: AppSliceState = {
  createdShopInfor: null,
  hidden: false,
  loadingBaseInfoSuccess: false,
  shopInfor: {},
  siteInfo: {
    websiteHomeUrl: null,
    customDefWebsiteHomeUrlList: null,
    siteCode: '',
    mobile_SITE_NAME: '',
    pc_SITE_NAME: '',
  },
  config: {
    version: 0,
    isHidden: true,
    waitPayAccount: '',
    bankName: '',
    bankAccount: '',
    bankNo: '',
    waitPayVideoUrl: '',
    tbGoodsList: [],
  },
  selectedCurrencyCode: null,
  selectedCurrencySymbol: null,
  currencyList: [],
  loadingCurrencyList: false,
  currencyListError: null,
}

const slice = createSlice({
  name: 'app',
  initialState,
  reducers: {
    toggleHidden(state, { payload }: PayloadAction<boolean>) {
      state.hidden = payload
    },
    setConfig(state, { payload }: PayloadAction<RemoteConfig>) {
      state.config = payload
    },
    setLoadingBaseInfoSuccess(state, { payload }: PayloadAction<boolean>) {
      state.loadingBaseInfoSuccess = payload
    },
    setShopInfor: {
      // Device storage is read here, because the reducer must be pure.
      prepare: (record: ShopInfor) => {
        const shop = parseShopSettings(record)
        if (shop.defaultCurrencyCode && !shop.defaultCurrencySymbol) {
          shop.defaultCurrencySymbol = symbolOfCurrency(shop.defaultCurrencyCode)
        }
        return { payload: { shop, storedCurrency: localStorage.getItem(SELECTED_CURRENCY_KEY) } }
      },
      reducer(state, { payload }: PayloadAction<{ shop: ShopInfor; storedCurrency: string | null }>) {
        state.shopInfor = payload.shop
        if (state.selectedCurrencyCode) return
        const code = payload.storedCurrency || payload.shop.defaultCurrencyCode || 'CNY'
        state.selectedCurrencyCode = code
        state.selectedCurrencySymbol = symbolOfCurrency(code)
      },
    },
    setSiteInfo(state, { payload }: PayloadAction<SiteInfo>) {
      state.siteInfo = payload
    },
    setSelectedCurrencyCode(state, { payload }: PayloadAction<string | null | undefined>) {
      state.selectedCurrencyCode = payload ?? null
      state.selectedCurrencySymbol = payload ? symbolOfCurrency(payload) : null
    },
    setCurrencyList(state, { payload }: PayloadAction<ShopCurrencyRate[]>) {
      state.currencyList = payload
      state.loadingCurrencyList = false
      state.currencyListError = null
    },
  },
  extraReducers: (builder) =>
    builder
      .addCase(fetchCurrencyList.pending, (state) => {
        state.loadingCurrencyList = true
        state.currencyListError = null
      })
      .addCase(fetchCurrencyList.fulfilled, (state, { payload }) => {
        state.loadingCurrencyList = false
        state.currencyList = payload
        state.currencyListError = null
      })
      .addCase(fetchCurrencyList.rejected, (state, { payload }) => {
        state.loadingCurrencyList = false
        state.currencyListError = payload ?? '获取币种列表失败'
      }),
})

export const {
  toggleHidden,
  setConfig,
  setLoadingBaseInfoSuccess,
  setShopInfor,
  setSiteInfo,
  setSelectedCurrencyCode,
  setCurrencyList,
} = slice.actions
export const appReducer = slice.reducer
