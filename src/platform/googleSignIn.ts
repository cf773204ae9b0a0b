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

/** Sign-in with a Google account, where this build has its bridge. `success` is false when the member cancels. */
export function findGoogleSignIn(): (() => Promise<GoogleAnswer | undefined>) | undefined {
  const bridge = findBridge<BaseBridge>('BaseBridge', 'baseBridge')
  return bridge && (() => bridge.pay({ type: 'login', code: '1' }))
}
