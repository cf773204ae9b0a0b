/** Text that the app itself copied last. `ClipboardMonitor` ignores it. */
export const lastCopied = { text: '' }
