/** Where the tokens of the three sign-ins lie: the main back end, its consolidation side, the mall. */
export const tokenKey = 'h5-token'
export const qzTokenKey = 'h5-qz-token'
export const mallTokenKey = 'mall-app-token'

/** Where the marks of requests lie that must not be sent twice. */
export const pendingRequestsKey = 'underWay'

/** Storage keys that screens of several features share. */
export const constKeys = {
  sku_display_mode: 'sku_display_mode',
  selected_warehouse_code: 'selected_warehouse_code',
  SEARCH_HISTORY_KEY: 'SEARCH_HISTORY_KEY',
  SEARCH_DISPLAY_MODE: 'SEARCH_DISPLAY_MODE',
  DISTRIBUTION_MALL_SEARCH_HISTORY_KEY: 'DISTRIBUTION_MALL_SEARCH_HISTORY_KEY',
} as const
