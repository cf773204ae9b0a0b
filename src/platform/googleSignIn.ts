import type { AppSignInAnswer } from './appSignIn'
import { findBridge } from './bridges'

interface GoogleAnswer extends AppSignInAnswer {
  idToken?: string
  uid?: string
  phoneNumber?: string
  profilePictureUri?: string
  name?: string
}

interface BaseBridge {
  pay(request: { type: 'login'; code: '1' }): Promise<GoogleAnswer | undefined>
}

/**
 * Returns the sign-in with a Google account, or `undefined` if the build has no bridge for it. `success` is `false` if
 * the member cancels.
 */
export function findGoogleSignIn(): (() => Promise<GoogleAnswer | undefined>) | undefined {
  const bridge = findBridge<BaseBridge>('BaseBridge', 'baseBridge')
  return bridge && (() => bridge.pay({ type: 'login', code: '1' }))
}
