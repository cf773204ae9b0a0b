import { useRef, useState } from 'react'

import { saveGetback } from '@/utils/navigation'

import type { ScreenProps } from '../screenMap'
import type { AppWebViewHandle } from './appWebViewProps'

/** The bar's way back on a screen with a web page: first through the pages that the member has seen in it. */
export function useWebViewBack(navigation: ScreenProps['navigation']) {
  const page = useRef<AppWebViewHandle>(null)
  const [canGoBack, setCanGoBack] = useState(false)
  return {
    page,
    onHistoryChange: setCanGoBack,
    goBack: () => (canGoBack ? page.current?.goBack() : saveGetback(navigation)),
  }
}
