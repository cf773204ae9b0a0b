/** Native: there are no sign-in links. */
export const signInFromLink = async () => {}

export const isSignInLink = () => false
