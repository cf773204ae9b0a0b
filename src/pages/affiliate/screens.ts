import type { ScreenMap } from '@/components/screenMap'

export const affiliateScreens: ScreenMap = {}
