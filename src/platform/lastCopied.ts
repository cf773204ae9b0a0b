/** What the client itself has put on the clipboard last. */
export const lastCopied = { text: '' }
