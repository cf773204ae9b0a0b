import { installed, type AppSignIn, type AppSignInResponse } from './appSignIn'
import { findBridge } from './bridges'

export interface LineResponse extends AppSignInResponse {
  accessToken?: string
  userId?: string
}

interface LineBridge {
  isLineAppInstalled(): Promise<{ installed?: boolean }>
  login(channelId: string): Promise<LineResponse | undefined>
}

/** Returns the sign-in through the LINE app, or `undefined` if the build has no bridge for LINE. */
export function findLineSignIn(channelId: string): AppSignIn<LineResponse> | undefined {
  const bridge = findBridge<LineBridge>('LineLoginBridge', 'LINELoginBridge')
  return (
    bridge && {
      isInstalled: () => installed(() => bridge.isLineAppInstalled()),
      login: () => bridge.login(channelId),
    }
  )
}
