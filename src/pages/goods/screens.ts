import type { ScreenMap } from '@/components/screenMap'

export const goodsScreens: ScreenMap = {}
