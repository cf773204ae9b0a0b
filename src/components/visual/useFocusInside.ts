import { useState } from 'react'
import type { ViewProps } from 'react-native'

import { hasVisibleFocus } from '../hasVisibleFocus'

/**
 * Returns whether an element inside a view has the keyboard focus. A carousel then has to stop, since moving on would
 * remove the focus.
 */
export function useFocusInside() {
  const [isInside, setInside] = useState(false)
  const watch: Pick<ViewProps, 'onFocus' | 'onBlur'> = {
    // A tap focuses the element, too, but without a visible focus.
    onFocus: ({ target }) => setInside(hasVisibleFocus(target as unknown as Element)),
    onBlur: () => setInside(false),
  }
  return [isInside, watch] as const
}
