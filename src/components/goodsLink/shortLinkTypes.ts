import type { Ref } from 'react'

export interface ShortLinkFollowerHandle {
  /** The goods id that a short link leads to, or an empty text. */
  follow: (url: string) => Promise<string>
}

export interface ShortLinkFollowerProps {
  ref: Ref<ShortLinkFollowerHandle>
}
