import createPurifier from 'dompurify'

const purifier = createPurifier(window)
purifier.addHook('afterSanitizeAttributes', (element) => {
  // Marketplaces reject image requests from other sites.
  if (element.tagName === 'IMG') element.setAttribute('referrerpolicy', 'no-referrer')
})

/** Removes scripts, forms and everything else from third-party HTML that could run or navigate by itself. */
export const cleanHtml = (html: string, forbidden: string[] = []) =>
  purifier.sanitize(html, {
    FORBID_TAGS: ['form', ...forbidden],
    // `popover` and `command` can show an element on top of the whole app, outside of its block.
    FORBID_ATTR: ['popover', 'command'],
    // Allows links to other apps. `javascript:` and `data:` URLs are removed anyway.
    ALLOW_UNKNOWN_PROTOCOLS: true,
    FORCE_BODY: true,
  })
