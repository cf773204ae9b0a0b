import type { ScreenMap } from '@/components/screenMap'

export const purchaseScreens: ScreenMap = {}
