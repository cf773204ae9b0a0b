import type { ScreenMap } from '@/components/screenMap'

export const accountScreens: ScreenMap = {
  Login: () => import('./Login'),
  RegSuccess: () => import('./RegSuccess'),
  FindUserPswByEmail: () => import('./FindUserPswByEmail'),
  GoogleLogin: () => import('./ProviderLogin'),
  FacebookLogin: () => import('./ProviderLogin'),
  SetPassword: () => import('./SetPassword'),
  UserInfo: () => import('./UserInfo'),
  Settings: () => import('./Settings'),
  CancelAccount: () => import('./CancelAccount'),
}
