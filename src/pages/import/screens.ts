import type { ScreenMap } from '@/components/screenMap'

export const importScreens: ScreenMap = {}
