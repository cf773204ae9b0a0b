import type { WebViewMessage } from '@/components/webview/webViewMessage'

/** What a message of a marketplace's page says. */
export interface PageNews<Entry> {
  /** Every order or cart line that the page has, also when there is none yet; or those that are new. */
  entries?: Entry[]
  isSignedIn?: boolean
  /** The page has no further ones. */
  isEnd?: boolean
  /** The member has to see the page, to sign in there; or need not any more. */
  needsPage?: boolean
  hasLostToken?: boolean
  /** What was asked about one entry. */
  detail?: { key: string; isKnown: boolean; content: unknown }
}

/** All that tells one import from another's. */
export interface ImportRules<Entry, Taken> {
  read: (message: WebViewMessage) => PageNews<Entry>
  keyOf: (entry: Entry) => string
  /** What is taken along of an entry. `detail` is what came back when it was selected. */
  records: (entry: Entry, detail: unknown) => Taken[]
  /** What makes the list take the page's place. */
  covers: 'signIn' | 'firstEntry' | 'anyList'
  /** Asks the page for the next entries until there are none: who selects all means all. */
  readsAll?: boolean
  /** Whether selecting an entry asks the page about it. */
  asksForDetail: boolean
  canSelectAll: boolean
  /** Some are only shown. */
  canSelect?: (entry: Entry) => boolean
}
