import { useLayoutEffect } from 'react'

import { allowFocus } from './allowFocus'

/** Keeps the keyboard focus on a control that is disabled while it has it. */
export const useKeptFocus = (isOff?: boolean | null) =>
  useLayoutEffect(() => {
    if (isOff) allowFocus(document.activeElement)
  }, [isOff])
