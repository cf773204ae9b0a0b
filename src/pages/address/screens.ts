import type { ScreenMap } from '@/components/screenMap'

export const addressScreens: ScreenMap = {}
