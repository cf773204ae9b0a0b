import type { ScreenMap } from '@/components/screenMap'

export const purchase1688Screens: ScreenMap = {}
