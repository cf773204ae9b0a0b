import { Platform } from 'react-native'

import { localStorage } from '@/base/storage'
import { appNativeConfig } from '@/config/site'
import type { ShopSettings } from '@/config/stateTypes'

/** Some shops lead their members through one page, without tabs. */
export const isOnePage = (settings?: ShopSettings) =>
  Boolean(
    localStorage.getItem('isDeepPage') ||
    settings?.isDeepPage ||
    (appNativeConfig.isAndroidForceDeepPage && Platform.OS === 'android'),
  )
