import type { ScreenMap } from '@/components/screenMap'

export const paymentScreens: ScreenMap = {}
