import type { ScreenMap } from '@/components/screenMap'

export const waitpayScreens: ScreenMap = {
  ManualWaitPaySubmit: () => import('./form/ManualWaitPaySubmit'),
}
