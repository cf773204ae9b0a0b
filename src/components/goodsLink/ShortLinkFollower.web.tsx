import { useImperativeHandle } from 'react'

import type { ShortLinkFollowerProps } from './shortLinkTypes'

/** Browsers don't show where another site redirects to. */
export function ShortLinkFollower({ ref }: ShortLinkFollowerProps) {
  useImperativeHandle(ref, () => ({ follow: async () => '' }), [])
  return null
}
