import { Platform } from 'react-native'

import { localStorage } from '@/base/storage'
import { appNativeConfig } from '@/config/site'
import type { ShopSettings } from '@/config/stateTypes'

/** Whether the app has a single main screen without tabs ("deep page"). */
export const isOnePage = (settings?: ShopSettings) =>
  Boolean(
    localStorage.getItem('isDeepPage') ||
    settings?.isDeepPage ||
    (appNativeConfig.isAndroidForceDeepPage && Platform.OS === 'android'),
  )
