/** The last text that the app itself has copied. `ClipboardMonitor` ignores this text. */
export const lastCopied = { text: '' }
