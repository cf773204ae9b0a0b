import type { Ref } from 'react'

export interface ShortLinkFollowerHandle {
  /** Returns the goods id that a short link leads to, or an empty string. */
  follow: (url: string) => Promise<string>
}

export interface ShortLinkFollowerProps {
  ref: Ref<ShortLinkFollowerHandle>
}
