import { useLayoutEffect } from 'react'

import { allowFocus } from './allowFocus'

/** A control that is switched off while it has the focus keeps it. */
export const useKeptFocus = (isOff?: boolean | null) =>
  useLayoutEffect(() => {
    if (isOff) allowFocus(document.activeElement)
  }, [isOff])
