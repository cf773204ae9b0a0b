/** Keys of the session tokens: main back end, consolidation, mall. */
export const tokenKey = 'h5-token'
export const qzTokenKey = 'h5-qz-token'
export const mallTokenKey = 'mall-app-token'

/** Key of the pending requests (`pendingRequests.ts`). Its value is stored on devices: don't change it. */
export const pendingRequestsKey = 'underWay'

/** Storage keys that several features use. */
export const constKeys = {
  sku_display_mode: 'sku_display_mode',
  selected_warehouse_code: 'selected_warehouse_code',
  SEARCH_HISTORY_KEY: 'SEARCH_HISTORY_KEY',
  SEARCH_DISPLAY_MODE: 'SEARCH_DISPLAY_MODE',
  DISTRIBUTION_MALL_SEARCH_HISTORY_KEY: 'DISTRIBUTION_MALL_SEARCH_HISTORY_KEY',
} as const
