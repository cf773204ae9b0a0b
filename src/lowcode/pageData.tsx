import { createContext, useLayoutEffect, useState, type ReactNode } from 'react'

import type { BindData } from './pageDesign'

/** The data that elements show. Each listens for itself, so that a changed figure draws nothing but what shows it. */
export interface PageData {
  now: BindData
  listen: (reader: () => void) => () => void
}

function createPageData(first: BindData) {
  const readers = new Set<() => void>()
  const data: PageData = {
    now: first,
    listen(reader) {
      readers.add(reader)
      return () => void readers.delete(reader)
    },
  }
  const change = (next: BindData) => {
    if (next === data.now) return
    data.now = next
    for (const reader of readers) reader()
  }
  return { data, change }
}

export const PageDataContext = createContext(createPageData({}).data)

export function PageDataProvider({ bindData, children }: { bindData: BindData; children: ReactNode }) {
  const [{ data, change }] = useState(() => createPageData(bindData))
  useLayoutEffect(() => change(bindData), [change, bindData])
  return <PageDataContext value={data}>{children}</PageDataContext>
}
