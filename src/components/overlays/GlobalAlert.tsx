/** Phones have their own dialogs; the page draws its own. */
export const GlobalAlert = () => null
