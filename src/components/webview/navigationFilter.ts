const appNames = /pinduoduo:\/\/|openApp|openapp/

/** Whether a web view can show the URL. Links to apps would replace the site with an error. */
export const isWebUrl = (url: string) => /^(https?|about|data|blob):/i.test(url)

function block(url: string): false {
  // Log only the scheme: sign-in redirects contain one-time tokens.
  console.warn('Blocked a link with the scheme', /^[a-z][a-z0-9+.-]*:/i.exec(url)?.[0] ?? '(none)')
  return false
}

/** Prevents marketplace sites from opening their apps, directly or through a web page that opens the app. */
export const onShouldStartLoadWithRequest = ({ url }: { url: string }): boolean =>
  (isWebUrl(url) && !appNames.test(url)) || block(url)

/** Navigation filter for invisible web views: allows all URLs that a web view can show. */
export const allowsWebUrls = ({ url }: { url: string }): boolean => isWebUrl(url) || block(url)
