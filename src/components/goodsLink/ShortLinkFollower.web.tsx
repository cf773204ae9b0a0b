import { useImperativeHandle } from 'react'

import type { ShortLinkFollowerProps } from './shortLinkTypes'

/** Web: short links can't be followed, since browsers don't reveal where another site redirects to. */
export function ShortLinkFollower({ ref }: ShortLinkFollowerProps) {
  useImperativeHandle(ref, () => ({ follow: async () => '' }), [])
  return null
}
