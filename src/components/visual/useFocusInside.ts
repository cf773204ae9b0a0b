import { useState } from 'react'
import type { ViewProps } from 'react-native'

import { showsFocus } from '../showsFocus'

/** Whether somebody walks through a view with the keyboard: what turns by itself would take the focus away. */
export function useFocusInside() {
  const [isInside, setInside] = useState(false)
  const watch: Pick<ViewProps, 'onFocus' | 'onBlur'> = {
    // A tap gives the focus too, but shows none.
    onFocus: ({ target }) => setInside(showsFocus(target as unknown as Element)),
    onBlur: () => setInside(false),
  }
  return [isInside, watch] as const
}
