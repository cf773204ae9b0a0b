import type { WebViewMessage } from '@/components/webview/webViewMessage'

/** Content of a message from a marketplace site. */
export interface SiteMessage<Entry> {
  /**
   * Orders or cart lines: all of the site, or only new ones. Empty if the site has none, `undefined` if the message has
   * no list.
   */
  entries?: Entry[]
  isSignedIn?: boolean
  /** Whether the site has no more entries. */
  isEnd?: boolean
  /** Whether the member has to sign in on the site; `undefined` if the message doesn't say. */
  needsSignIn?: boolean
  hasTokenError?: boolean
  /** Details of an entry, loaded when it was selected. */
  detail?: { key: string; isKnown: boolean; content: unknown }
}

/** Rules of an import: how to read the site's messages, and how to convert its entries. */
export interface ImportRules<Entry, Output> {
  read: (message: WebViewMessage) => SiteMessage<Entry>
  keyOf: (entry: Entry) => string
  /** Converts an entry to the records to import. `detail` was loaded when the entry was selected. */
  records: (entry: Entry, detail: unknown) => Output[]
  /**
   * When the app's list covers the marketplace site: after the sign-in, at the first entry, or after either of the two.
   */
  covers: 'signIn' | 'firstEntry' | 'anyList'
  /** Whether to load entries until there are no more, so that "select all" includes all of them. */
  readsAll?: boolean
  /** Whether selecting an entry loads its details. */
  loadsDetail: boolean
  canSelectAll: boolean
  /** Unavailable entries are listed, but can't be selected. */
  canSelect?: (entry: Entry) => boolean
}
