import type { ScreenMap } from '@/components/screenMap'

export const accountScreens: ScreenMap = {}
