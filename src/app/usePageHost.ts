import { useEffect, useEffectEvent } from 'react'

import { useOnForeground } from '@/components/useOnForeground'
import { useOnListsChanged } from '@/components/useOnListsChanged'
import { useScreenFocus } from '@/components/useScreenFocus'
import { currentLanguage } from '@/i18n/language'
import { usePageBind } from '@/lowcode/usePageBind'
import { ensureShop } from '@/store/shopRecord'
import { useAppSelector } from '@/store/hooks'

type PageLoads = ReturnType<typeof usePageBind>['unasked']

const loadSummary = (page: PageLoads) => void page.getQebUserDataInfo()

/**
 * What every screen with a page design shares: its data, fresh for each member and at each return, and its identity.
 * Without figures of the member there is nothing to `load`.
 */
export function usePageHost(pageKey: string, load: ((page: PageLoads) => void) | false = loadSummary) {
  const page = usePageBind({ pageKey })
  const { id: memberId, isUnread } = useAppSelector((state) => state.user)
  const isFocused = useScreenFocus()
  const hasFigures = load !== false
  const loadFigures = () => load && load(page)
  const loadIfSeen = useEffectEvent(() => {
    if (isFocused) loadFigures()
  })

  // A sign-in may still end when its member is back here already.
  useEffect(() => loadIfSeen(), [memberId, isUnread, hasFigures])
  useOnListsChanged(loadFigures)
  useOnForeground(() => load && load(page.unasked))
  // Without its record a shop has no mall, and its amounts pass for yuan.
  useEffect(() => {
    if (isFocused) ensureShop().catch((error) => console.warn('The shop is not known:', String(error)))
  }, [isFocused])

  return {
    bindModelVal: page.bindModelVal,
    /** A page is drawn afresh, and its design fetched again, for another member or in another language. */
    identity: `page-${memberId || 'visitor'}-${currentLanguage()}`,
  }
}
