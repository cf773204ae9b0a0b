import { createContext, useLayoutEffect, useState, type ReactNode } from 'react'

import { createListeners } from '@/base/listeners'

import type { BindData } from './pageDesign'

/** The data of a page. Each element subscribes to it, so that a change re-renders only the elements that show it. */
export interface PageData {
  current: BindData
  subscribe: (reader: () => void) => () => void
}

function createPageData(first: BindData) {
  const { subscribe, notify } = createListeners()
  const data: PageData = { current: first, subscribe }
  const change = (next: BindData) => {
    if (next === data.current) return
    data.current = next
    notify()
  }
  return { data, change }
}

export const PageDataContext = createContext(createPageData({}).data)

export function PageDataProvider({ bindData, children }: { bindData: BindData; children: ReactNode }) {
  const [{ data, change }] = useState(() => createPageData(bindData))
  useLayoutEffect(() => change(bindData), [change, bindData])
  return <PageDataContext value={data}>{children}</PageDataContext>
}
