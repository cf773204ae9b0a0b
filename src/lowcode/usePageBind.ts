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
import { changeModel, clearedFigures, makeBindModalData, type ModelChange } from './pageModel'

interface PageBindOptions {
  /** Names the page's part of the model, and the event by which its design calls operations. */
  pageKey: string
  /** Fields that the page's part starts with. */
  initData?: object
  /** Completes the model after each change. */
  bindPageDataFilter?: (model: BindData) => BindData
}

interface Host {
  pageKey: string
  isInSight: () => boolean
}

/** The pages that are there, the newest last. */
const hosts: Host[] = []

/**
 * Pages of one key may lie over one another, as the member's page of the shop and that of a mall. A link calls one of
 * them: the one in sight, else the newest.
 */
function isCalled(host: Host) {
  const equals = hosts.filter(({ pageKey }) => pageKey === host.pageKey)
  return host === (equals.findLast((one) => one.isInSight()) ?? equals.at(-1))
}

/** The data that a page design shows, and the operations that its links may call. */
export function usePageBind({ pageKey, initData, bindPageDataFilter = (model) => model }: PageBindOptions) {
  const insets = useSafeAreaInsets()
  const [statusBar] = useState(() => transStatusBarHeight(insets.top))
  const memberId = useAppSelector((state) => state.user.id)
  const start = () => ({ memberId, model: makeBindModalData(pageKey, statusBar, initData) })
  const [held, setHeld] = useState(start)
  if (held.memberId !== memberId) setHeld(start())

  const startSummary = useRaceGuard()
  const startMallFigures = useRaceGuard()
  const startMallOrderCount = useRaceGuard()

  /**
   * For the member who is there now: what arrives after a sign-out or another sign-in is dropped, and so is what a newer
   * load of the same figures has overtaken.
   */
  const applyForMember = (isLatest = () => true) => {
    const isSameSession = createSessionCheck()
    return (changes: ModelChange[]) => {
      if (!isSameSession() || !isLatest()) return
      setHeld((before) => ({ ...before, model: bindPageDataFilter(changeModel(before.model, changes)) }))
    }
  }

  const loads = (quiet: boolean) => ({
    getQebUserDataInfo: () => loadMemberSummary(applyForMember(startSummary()), quiet),
    getMallUserDataInfo: () => {
      const { distributionMallInfo } = held.model[pageKey]
      return loadMallFigures(applyForMember(startMallFigures()), distributionMallInfo, quiet)
    },
    getMallUserOtherDataInfo: () => loadMallOrderCount(applyForMember(startMallOrderCount()), quiet),
  })
  const operations = {
    ...loads(false),
    setModelValue: (key: string, value: unknown, part?: string) => applyForMember()([[key, value, part]]),
    clearUserInfoData: () => applyForMember()(clearedFigures),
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
  const isInSight = useEffectEvent(() => isFocused)
  useEffect(() => {
    const host = { pageKey, isInSight: () => isInSight() }
    hosts.push(host)
    const stop = $on(`page_${pageKey}`, (call) => call && isCalled(host) && callMethod(call))
    return () => {
      stop()
      hosts.splice(hosts.indexOf(host), 1)
    }
  }, [pageKey])

  return {
    bindModelVal: held.model,
    ...operations,
    /** The same loads where nobody has asked for them: what they bring shows, and no failure is told. */
    unasked: loads(true),
  }
}
