const appSchemes = /^(taobao|tmall|alipay):\/\//
const appNames = /pinduoduo:\/\/|openApp|openapp/

function refuse(url: string): false {
  // Sign-in redirects carry one-time tokens: the scheme is all that may be logged.
  console.warn('A page was kept from opening', /^[a-z][a-z0-9+.-]*:/i.exec(url)?.[0] ?? 'an address')
  return false
}

/** Keeps the pages of marketplaces from leading into their apps. */
export const onShouldStartLoadWithRequest = ({ url }: { url: string }): boolean =>
  appSchemes.test(url) || appNames.test(url) ? refuse(url) : true

/** For pages that nobody sees: an app's address would end them with an error. */
export const allowsWebOnly = ({ url }: { url: string }): boolean => /^https?:/i.test(url) || refuse(url)
