/** Phones are opened by their own bridges, never by page addresses. */
export const linking = undefined
