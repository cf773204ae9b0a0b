import { installed, type AppSignIn, type AppSignInResponse } from './appSignIn'
import { findBridge } from './bridges'

export interface WechatResponse extends AppSignInResponse {
  code?: string
}

interface WechatBridge {
  isWXAppInstalled(): Promise<{ installed?: boolean }>
  login(): Promise<WechatResponse | undefined>
}

/** Returns the sign-in through the WeChat app, or `undefined` if the build has no bridge for WeChat. */
export function findWechatSignIn(): AppSignIn<WechatResponse> | undefined {
  const bridge = findBridge<WechatBridge>('WechatLoginBridge', 'WXLoginBridge')
  return (
    bridge && {
      isInstalled: () => installed(() => bridge.isWXAppInstalled()),
      login: () => bridge.login(),
    }
  )
}
