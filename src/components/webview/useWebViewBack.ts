import { useRef, useState } from 'react'

import { saveGetback } from '@/utils/navigation'

import type { ScreenProps } from '../screenMap'
import type { AppWebViewHandle } from './appWebViewProps'

/** Back button of a screen with a web view: goes back in the site's own history first. */
export function useWebViewBack(navigation: ScreenProps['navigation']) {
  const page = useRef<AppWebViewHandle>(null)
  const [canGoBack, setCanGoBack] = useState(false)
  return {
    page,
    onHistoryChange: setCanGoBack,
    goBack: () => (canGoBack ? page.current?.goBack() : saveGetback(navigation)),
  }
}
