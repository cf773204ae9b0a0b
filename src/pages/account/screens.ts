/*
 * Maps the route names of the account screens to functions that import their modules on demand,
 * and declares the parameters of two of them.
 */
import type { ScreenMap } from '@/components/screenMap'

declare module '@/base/pagePaths' {
  interface ScreenParams {
    /** With `back`, the member returns to the former screen after the sign-in. */
    Login: { back?: 1 } | undefined
    /**
     * Same parameters as `Login`, because `register` passes those of the current route on when it
     * opens this screen.
     */
    RegSuccess: ScreenParams['Login']
  }
}

export const accountScreens: ScreenMap = {
  Login: () => import('./signIn/Login'),
  RegSuccess: () => import('./register/RegSuccess'),
  FindUserPswByEmail: () => import('./FindUserPswByEmail'),
  GoogleLogin: () => import('./signIn/ProviderLogin'),
  FacebookLogin: () => import('./signIn/ProviderLogin'),
  SetPassword: () => import('./SetPassword'),
  UserInfo: () => import('./profile/UserInfo'),
  Settings: () => import('./profile/Settings'),
  CancelAccount: () => import('./profile/CancelAccount'),
}
