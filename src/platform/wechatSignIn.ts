import { installed, type AppSignIn, type AppSignInAnswer } from './appSignIn'
import { findBridge } from './bridges'

export interface WechatAnswer extends AppSignInAnswer {
  code?: string
}

interface WechatBridge {
  isWXAppInstalled(): Promise<{ installed?: boolean }>
  login(): Promise<WechatAnswer | undefined>
}

/** Returns the sign-in through the WeChat app, or `undefined` if the build has no bridge for it. */
export function findWechatSignIn(): AppSignIn<WechatAnswer> | undefined {
  const bridge = findBridge<WechatBridge>('WechatLoginBridge', 'WXLoginBridge')
  return (
    bridge && {
      isInstalled: () => installed(() => bridge.isWXAppInstalled()),
      login: () => bridge.login(),
    }
  )
}
