import type { AppSignInResponse } from './appSignIn'
import { findBridge } from './bridges'

interface FacebookResponse extends AppSignInResponse {
  accessToken?: string
  /** Some versions of the bridge call the id `userId`, and the picture `picture`. */
  id?: string
  userId?: string
  name?: string
  email?: string
  pictureUrl?: string
  picture?: { url?: string }
}

interface FacebookBridge {
  login(): Promise<FacebookResponse | undefined>
}

/**
 * Returns a function that signs in with a Facebook account, or `undefined` if the build has no bridge for Facebook.
 * `success` is `false` if the member cancels.
 */
export function findFacebookSignIn(): (() => Promise<FacebookResponse | undefined>) | undefined {
  const bridge = findBridge<FacebookBridge>('FacebookLoginBridge')
  return bridge && (() => bridge.login())
}
