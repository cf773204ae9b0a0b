/** Phones have no pages behind the app's first one. */
export const browserBack = (): boolean => false
