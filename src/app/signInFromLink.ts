/** Native: there are no sign-in links. */
export const initWeb = async () => {}

export const isSignInLink = () => false
