const unsafeSchemes = ['javascript', 'vbscript', 'data', 'blob', 'file']

/**
 * Whether a third-party link is safe to open. Links such as "javascript:…" run code in the web app, which can read the
 * member's tokens. Browsers ignore spaces and control characters in a scheme, so they are removed here.
 */
export function isSafeLink(link: string): boolean {
  const scheme = /^([a-z][a-z\d+.-]*):/i.exec(link.replace(/[\u0000-\u0020]/g, ''))?.[1]
  return !scheme || !unsafeSchemes.includes(scheme.toLowerCase())
}
