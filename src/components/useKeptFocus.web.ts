import { useLayoutEffect } from 'react'

import { allowFocus } from './allowFocus'

/** Keeps the keyboard focus on a control that is disabled while it has it. */
export const useKeptFocus = (isDisabled?: boolean | null) =>
  useLayoutEffect(() => {
    if (isDisabled) allowFocus(document.activeElement)
  }, [isDisabled])
