import { useLayoutEffect } from 'react'

import { allowFocus } from './allowFocus'

/** Keeps the keyboard focus on a focused control that becomes disabled. */
export const useKeptFocus = (isDisabled?: boolean | null) =>
  useLayoutEffect(() => {
    if (isDisabled) allowFocus(document.activeElement)
  }, [isDisabled])
