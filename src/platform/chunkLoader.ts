/** Native: the installed app contains all chunks. */
export const installChunkLoader = () => {}
export const isOutdated = () => false
export const reloadPage = () => {}
