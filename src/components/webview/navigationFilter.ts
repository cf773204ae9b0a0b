const appNames = /pinduoduo:\/\/|openApp|openapp/

/** What a web view can show. An app's address would end its page with an error. */
export const isPageAddress = (url: string) => /^(https?|about|data|blob):/i.test(url)

function refuse(url: string): false {
  // Sign-in redirects carry one-time tokens: the scheme is all that may be logged.
  console.warn('A page was kept from opening', /^[a-z][a-z0-9+.-]*:/i.exec(url)?.[0] ?? 'an address')
  return false
}

/** Keeps the pages of marketplaces from leading into their apps, also by way of pages that only open these. */
export const onShouldStartLoadWithRequest = ({ url }: { url: string }): boolean =>
  (isPageAddress(url) && !appNames.test(url)) || refuse(url)

/** For pages that nobody sees. */
export const allowsWebOnly = ({ url }: { url: string }): boolean => isPageAddress(url) || refuse(url)
