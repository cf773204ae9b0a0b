import type { AccountAndPassword } from '../signIn/passwordSignIn'

let account: AccountAndPassword | undefined

/**
 * The account that was just registered, for the screen `RegSuccess`. It must not be a route parameter: on the web,
 * parameters are part of the URL, and a link could contain another account.
 */
export const newAccount = {
  get: (): AccountAndPassword => account ?? { username: '', password: '' },
  set: (registered?: AccountAndPassword) => {
    account = registered
  },
}
