import { useImperativeHandle } from 'react'

import type { ShortLinkFollowerProps } from './shortLinkTypes'

/** A page cannot see where another site leads. */
export function ShortLinkFollower({ ref }: ShortLinkFollowerProps) {
  useImperativeHandle(ref, () => ({ follow: async () => '' }), [])
  return null
}
