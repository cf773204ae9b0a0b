import type { ScreenMap } from '@/components/screenMap'

export const consolidationScreens: ScreenMap = {}
