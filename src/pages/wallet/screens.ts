import type { ScreenMap } from '@/components/screenMap'

export const walletScreens: ScreenMap = {}
