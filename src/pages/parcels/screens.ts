import type { ScreenMap } from '@/components/screenMap'

export const parcelsScreens: ScreenMap = {}
