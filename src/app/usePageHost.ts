import { useEffect, useEffectEvent } from 'react'

import { useOnListsChanged } from '@/components/useOnListsChanged'
import { useScreenFocus } from '@/components/useScreenFocus'
import { currentLanguage } from '@/i18n/language'
import { usePageBind } from '@/lowcode/usePageBind'
import { ensureShop } from '@/store/shopRecord'
import { useAppSelector } from '@/store/hooks'

type PageLoaders = ReturnType<typeof usePageBind>['backgroundLoads']

const loadSummary = (page: PageLoaders) => void page.getQebUserDataInfo()

/**
 * Loads the member's data for a screen with a page design: on mount, on each return to the screen or the app, and for
 * each new member. Pass `false` as `load` if the design shows no such data.
 */
export function usePageHost(pageKey: string, load: ((page: PageLoaders) => void) | false = loadSummary) {
  const page = usePageBind({ pageKey })
  const { id: memberId, isRecordMissing } = useAppSelector((state) => state.user)
  const isFocused = useScreenFocus()
  const hasMemberData = load !== false
  const loadMemberData = () => load && load(page)
  const loadIfFocused = useEffectEvent(() => {
    if (isFocused) loadMemberData()
  })

  // Data are also loaded when the member changes, since a sign-in may complete after the return to this screen.
  useEffect(() => loadIfFocused(), [memberId, isRecordMissing, hasMemberData])
  useOnListsChanged(loadMemberData, () => load && load(page.backgroundLoads))
  // The shop's record contains the mall's URL and the shop's currency, without which amounts would be shown in yuan.
  useEffect(() => {
    if (isFocused) ensureShop().catch((error) => console.warn('The shop did not load:', String(error)))
  }, [isFocused])

  return {
    bindModelVal: page.bindModelVal,
    /** React key of the page design, which is remounted for another member or language. */
    identity: `page-${memberId || 'visitor'}-${currentLanguage()}`,
  }
}
