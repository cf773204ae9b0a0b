import type { AppSignInAnswer } from './appSignIn'
import { findBridge } from './bridges'

interface FacebookAnswer extends AppSignInAnswer {
  accessToken?: string
  /** Versions of the bridge name the id either way, and the picture, too. */
  id?: string
  userId?: string
  name?: string
  email?: string
  pictureUrl?: string
  picture?: { url?: string }
}

interface FacebookBridge {
  login(): Promise<FacebookAnswer | undefined>
}

/** Sign-in with a Facebook account, where this build has its bridge. `success` is false when the member cancels. */
export function findFacebookSignIn(): (() => Promise<FacebookAnswer | undefined>) | undefined {
  const bridge = findBridge<FacebookBridge>('FacebookLoginBridge')
  return bridge && (() => bridge.login())
}
