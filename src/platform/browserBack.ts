/** Native: there is no browser history. */
export const browserBack = (): boolean => false
