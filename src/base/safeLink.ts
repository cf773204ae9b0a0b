const runsHere = ['javascript', 'vbscript', 'data', 'blob', 'file']

/**
 * Whether a link from outside leads away. Some schemes run their text in the page that opens them, beside the
 * member's tokens. Browsers skip blanks and control characters when they read a scheme, so they are skipped here.
 */
export function isSafeLink(link: string): boolean {
  const scheme = /^([a-z][a-z\d+.-]*):/i.exec(link.replace(/[\u0000-\u0020]/g, ''))?.[1]
  return !scheme || !runsHere.includes(scheme.toLowerCase())
}
