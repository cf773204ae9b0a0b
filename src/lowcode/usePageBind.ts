import { useEffect, useEffectEvent, useState } from 'react'
import { useSafeAreaInsets } from 'react-native-safe-area-context'

import { $on } from '@/base/events'
import { transStatusBarHeight } from '@/base/scale'
import { createSessionCheck } from '@/base/session'
import { useRaceGuard } from '@/components/useRaceGuard'
import { useScreenFocus } from '@/components/useScreenFocus'
import { useAppSelector } from '@/store/hooks'

import { signOut, toggleLocale } from './memberActions'
import { loadMallFigures, loadMallOrderCount, loadMemberSummary } from './memberFigures'
import type { BindData } from './pageDesign'
import { changeModel, visitorFigures, makeBindModalData, type ModelChange } from './pageModel'

interface PageBindOptions {
  /** Key of the page's own part of the model. Links call operations by the event `page_<pageKey>`. */
  pageKey: string
  /** Additional fields of the page's own part of the model. */
  initData?: object
  /** Adds derived fields after each change. */
  bindPageDataFilter?: (model: BindData) => BindData
}

interface MountedPage {
  pageKey: string
  isVisible: () => boolean
}

/** The mounted pages, newest last. */
const mountedPages: MountedPage[] = []

/**
 * Several mounted pages may have the same key, such as the shop's member page and that of a mall. A link calls the
 * visible one, or else the newest.
 */
function isLinkTarget(page: MountedPage) {
  const pagesWithKey = mountedPages.filter(({ pageKey }) => pageKey === page.pageKey)
  return page === (pagesWithKey.findLast((one) => one.isVisible()) ?? pagesWithKey.at(-1))
}

/** The data for a page design, and the operations that its links can call. */
export function usePageBind({ pageKey, initData, bindPageDataFilter = (model) => model }: PageBindOptions) {
  const insets = useSafeAreaInsets()
  const [statusBar] = useState(() => transStatusBarHeight(insets.top))
  const memberId = useAppSelector((state) => state.user.id)
  const createInitial = () => ({ memberId, model: makeBindModalData(pageKey, statusBar, initData) })
  const [current, setCurrent] = useState(createInitial)
  if (current.memberId !== memberId) setCurrent(createInitial())

  const startSummary = useRaceGuard()
  const startMallFigures = useRaceGuard()
  const startMallOrderCount = useRaceGuard()

  /**
   * Returns a function that applies changes to the model. It drops the changes after a sign-out or another sign-in, and
   * if a newer request for the same figures has started.
   */
  const applyForMember = (isLatest = () => true) => {
    const isSameSession = createSessionCheck()
    return (changes: ModelChange[]) => {
      if (!isSameSession() || !isLatest()) return
      setCurrent((before) => ({ ...before, model: bindPageDataFilter(changeModel(before.model, changes)) }))
    }
  }

  const loads = (quiet: boolean) => ({
    getQebUserDataInfo: () => loadMemberSummary(applyForMember(startSummary()), quiet),
    getMallUserDataInfo: () => {
      const { distributionMallInfo } = current.model[pageKey]
      return loadMallFigures(applyForMember(startMallFigures()), distributionMallInfo, quiet)
    },
    getMallUserOtherDataInfo: () => loadMallOrderCount(applyForMember(startMallOrderCount()), quiet),
  })
  const operations = {
    ...loads(false),
    setModelValue: (key: string, value: unknown, part?: string) => applyForMember()([[key, value, part]]),
    clearUserInfoData: () => applyForMember()(visitorFigures),
    signOut,
    Signout: signOut,
    toggleLocale,
  }

  const callMethod = useEffectEvent(
    ({ methodName, methodArgs }: { methodName: string; methodArgs: any[] }) => {
      if (!Object.hasOwn(operations, methodName)) return
      const operation = operations[methodName as keyof typeof operations] as (...args: unknown[]) => unknown
      operation(...methodArgs)
    },
  )
  const isFocused = useScreenFocus()
  const isVisible = useEffectEvent(() => isFocused)
  useEffect(() => {
    const page = { pageKey, isVisible: () => isVisible() }
    mountedPages.push(page)
    const stop = $on(`page_${pageKey}`, (call) => call && isLinkTarget(page) && callMethod(call))
    return () => {
      stop()
      mountedPages.splice(mountedPages.indexOf(page), 1)
    }
  }, [pageKey])

  return {
    bindModelVal: current.model,
    ...operations,
    /** Loads the same figures in the background, without showing errors. */
    backgroundLoads: loads(true),
  }
}
