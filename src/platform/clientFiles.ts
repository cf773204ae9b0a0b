/** Phones have all of the client from the start, and take a new version when they start. */
export const fetchClientFiles = () => {}
export const isOutdated = () => false
export const openNewVersion = () => {}
