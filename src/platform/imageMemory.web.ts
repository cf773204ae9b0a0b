/** The browser sees to that by itself. */
export const clearImageMemory = () => {}
