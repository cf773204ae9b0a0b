/** Only pages are opened by a link that signs its member in. */
export const initWeb = async () => {}

export const isSignInLink = () => false
