/** Phones have all of the client from the start, and take a new version when they start. */
export const installChunkLoader = () => {}
export const isOutdated = () => false
export const reloadPage = () => {}
