import type { AppSignInResponse } from './appSignIn'
import { findBridge } from './bridges'

interface GoogleResponse extends AppSignInResponse {
  idToken?: string
  uid?: string
  phoneNumber?: string
  profilePictureUri?: string
  name?: string
}

interface BaseBridge {
  pay(request: { type: 'login'; code: '1' }): Promise<GoogleResponse | undefined>
}

/**
 * Returns a function that signs in with a Google account, or `undefined` if the build has no bridge for Google.
 * `success` is `false` if the member cancels.
 */
export function findGoogleSignIn(): (() => Promise<GoogleResponse | undefined>) | undefined {
  const bridge = findBridge<BaseBridge>('BaseBridge', 'baseBridge')
  return bridge && (() => bridge.pay({ type: 'login', code: '1' }))
}
