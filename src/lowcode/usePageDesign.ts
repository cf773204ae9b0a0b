import { useDeferredValue, useEffect, useState } from 'react'

import { localStorage } from '@/base/storage'

import { fetchPageDesign, parsePageDesign, type DesignAddress } from './customerLayoutCache'
import { fetchFirstPicture, loadViewsOf } from './ElementView'
import { prefetchPageDesign, takePrefetchedDesign } from './pagePrefetch'
import type { LangJson, PageDesign } from './pageDesign'
import { drawnFirst, splitElementData } from './splitElementData'

interface Shown {
  pages: PageDesign
  langJson?: LangJson
  /** The design as JSON. */
  text?: string
}

const storageKey = ({ id, url }: DesignAddress) => `renderPageDataCache-${id ?? ''}-${url ?? ''}`

function readStored(key: string): Shown {
  const text = localStorage.getItem(key) ?? undefined
  const pages = parsePageDesign(text)
  return pages ? { pages, langJson: pages[0].langJson, text } : { pages: [] }
}

/** Prefetches the design of a page, then its first image and the views that fill the window. */
export function prefetchPage(url: string) {
  // `usePageDesign` handles errors.
  prefetchPageDesign(url).then(
    ({ design }) => {
      if (!design) return
      fetchFirstPicture(design[0].elements)
      const first = drawnFirst(splitElementData(design[0].elements))
      void loadViewsOf(Object.values(first).flat().filter(Boolean))
    },
    () => {},
  )
}

/** Loads the shop's design of a page. With `isSaveCache`, the cached design is shown first. */
export function usePageDesign({ id, url }: DesignAddress, isSaveCache: boolean) {
  const key = storageKey({ id, url })
  const [shown, setShown] = useState<Shown>(() => (isSaveCache ? readStored(key) : { pages: [] }))
  const isNamed = Boolean(id || url)
  const [isLoading, setLoading] = useState(isNamed)
  const [attempt, setAttempt] = useState(1)
  // The cached design is completely rendered before the request starts.
  const mayAsk = useDeferredValue(true, !shown.pages.length)

  useEffect(() => {
    if (!mayAsk || !isNamed) return
    let current = true
    const refresh = async () => {
      try {
        const { design, record } = await ((!id && url && takePrefetchedDesign(url)) ||
          fetchPageDesign({ id, url }))
        if (!design || !current) return
        const text = record!.areaData!
        const stored = isSaveCache ? localStorage.getItem(key) : undefined
        if (isSaveCache && stored !== text) {
          // Loads the new views first, so that the new design replaces the cached one in a single step.
          if (stored) await loadViewsOf(design[0].elements)
          localStorage.setItem(key, text)
        }
        if (!current) return
        setShown((before) =>
          before.text === text
            ? before
            : { pages: design, langJson: design[0].langJson ?? before.langJson, text },
        )
      } catch (error) {
        console.warn('The page design did not load:', String(error))
      } finally {
        if (current) setLoading(false)
      }
    }
    refresh()
    return () => {
      current = false
    }
  }, [id, url, isNamed, isSaveCache, key, attempt, mayAsk])

  const reload = () => {
    setLoading(isNamed)
    setAttempt(attempt + 1)
  }
  const hasFailed = !isLoading && !shown.pages.length
  return { ...shown, isLoading, hasFailed, reload }
}
