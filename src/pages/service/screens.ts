import type { ScreenMap } from '@/components/screenMap'

export const serviceScreens: ScreenMap = {}
