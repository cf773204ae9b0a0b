import type { LinkingOptions } from '@react-navigation/native'

import { pageScreensConfig } from '@/base/pagePaths'

const production = process.env.EXPO_PUBLIC_PAGE_ORIGIN
const development = 'http://localhost:8081'

/** Page addresses and routes follow each other. */
export const linking: LinkingOptions<object> = {
  prefixes: production ? [production, development] : [development],
  config: { screens: pageScreensConfig as never },
}
