import type { AccountAndPassword } from '../signIn/passwordSignIn'

let account: AccountAndPassword | undefined

/**
 * The account just registered, on its way from the form to the screen that congratulates. Kept out of the
 * route's parameters: on the web those stand in the page's address, and a link could bring its own.
 */
export const newAccount = {
  get: (): AccountAndPassword => account ?? { username: '', password: '' },
  set: (registered?: AccountAndPassword) => {
    account = registered
  },
}
