import { Platform } from 'react-native'

import { localStorage } from '@/base/storage'
import { appNativeConfig } from '@/config/site'

/** Some shops lead their members through one page, without tabs. */
export const isOnePage = (settings?: { isDeepPage?: unknown }) =>
  Boolean(
    localStorage.getItem('isDeepPage') ||
    settings?.isDeepPage ||
    (appNativeConfig.isAndroidForceDeepPage && Platform.OS === 'android'),
  )
