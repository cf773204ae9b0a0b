import { installed, type AppSignIn, type AppSignInAnswer } from './appSignIn'
import { findBridge } from './bridges'

export interface LineAnswer extends AppSignInAnswer {
  accessToken?: string
  userId?: string
}

interface LineBridge {
  isLineAppInstalled(): Promise<{ installed?: boolean }>
  login(channelId: string): Promise<LineAnswer | undefined>
}

/** Returns the sign-in through the LINE app, or `undefined` if the build has no bridge for it. */
export function findLineSignIn(channelId: string): AppSignIn<LineAnswer> | undefined {
  const bridge = findBridge<LineBridge>('LineLoginBridge', 'LINELoginBridge')
  return (
    bridge && {
      isInstalled: () => installed(() => bridge.isLineAppInstalled()),
      login: () => bridge.login(channelId),
    }
  )
}
