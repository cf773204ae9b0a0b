import createPurifier from 'dompurify'

const purifier = createPurifier(window)
purifier.addHook('afterSanitizeAttributes', (element) => {
  // Marketplaces refuse their pictures to pages that name themselves.
  if (element.tagName === 'IMG') element.setAttribute('referrerpolicy', 'no-referrer')
})

/** Takes out of foreign HTML what could run, send or lead away by itself. */
export const cleanHtml = (html: string, forbidden: string[] = []) =>
  purifier.sanitize(html, {
    FORBID_TAGS: ['form', ...forbidden],
    // Both lift an element above the whole page, out of the block that it belongs to.
    FORBID_ATTR: ['popover', 'command'],
    // Links to other apps are fine; script and data addresses go all the same.
    ALLOW_UNKNOWN_PROTOCOLS: true,
    FORCE_BODY: true,
  })
