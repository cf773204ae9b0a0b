const cssName = (name: string) => name.replace(/[A-Z]/g, '-$&').toLowerCase()

/** Converts styles to CSS for a single block. The key `body` is the block itself. */
export function styleObjectToScopedCSS(styles: unknown, blockId: string): string {
  if (typeof styles !== 'object' || styles === null) return ''
  return Object.entries(styles)
    .filter(([, entry]) => typeof entry === 'object' && entry !== null)
    .map(([key, entry]) => {
      const selector = key === 'body' ? `#${blockId}` : `#${blockId} ${key}`
      const rules = Object.entries(entry).map(([name, value]) => `${cssName(name)}: ${value};`)
      return `${selector} {${rules.join('')}}`
    })
    .join('')
}
