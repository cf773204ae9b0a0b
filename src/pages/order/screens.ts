import type { ScreenMap } from '@/components/screenMap'

export const orderScreens: ScreenMap = {}
