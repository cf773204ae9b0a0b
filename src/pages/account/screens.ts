import type { ScreenMap } from '@/components/screenMap'

export const accountScreens: ScreenMap = {
  Login: () => import('./Login'),
  RegSuccess: () => import('./RegSuccess'),
}
