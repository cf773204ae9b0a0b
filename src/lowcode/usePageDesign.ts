import { useDeferredValue, useEffect, useState } from 'react'

import { localStorage } from '@/base/storage'

import { fetchPageDesign, parsePageDesign, type DesignSource } from './customerLayoutCache'
import { fetchFirstPicture, loadViewsOf } from './ElementView'
import { prefetchPageDesign, takePrefetchedDesign } from './pagePrefetch'
import type { LangJson, PageDesign } from './pageDesign'
import { initialElements, splitElementData } from './splitElementData'

interface Shown {
  pages: PageDesign
  langJson?: LangJson
  /** The design as JSON. */
  text?: string
}

const storageKey = ({ id, url }: DesignSource) => `renderPageDataCache-${id ?? ''}-${url ?? ''}`

function readStored(key: string): Shown {
  const text = localStorage.getItem(key) ?? undefined
  const pages = parsePageDesign(text)
  return pages ? { pages, langJson: pages[0].langJson, text } : { pages: [] }
}

/** Prefetches the design of a page, then its first image and the views that fill the window. */
export function prefetchPage(url: string) {
  // Errors are ignored here: `usePageDesign` then loads the design itself.
  prefetchPageDesign(url).then(
    ({ design }) => {
      if (!design) return
      fetchFirstPicture(design[0].elements)
      const first = initialElements(splitElementData(design[0].elements))
      void loadViewsOf(Object.values(first).flat().filter(Boolean))
    },
    () => {},
  )
}

/** Loads the shop's design of a page. With `isSaveCache`, the cached design is shown first. */
export function usePageDesign({ id, url }: DesignSource, isSaveCache: boolean) {
  const key = storageKey({ id, url })
  const [shown, setShown] = useState<Shown>(() => (isSaveCache ? readStored(key) : { pages: [] }))
  const hasSource = Boolean(id || url)
  const [isLoading, setLoading] = useState(hasSource)
  const [attempt, setAttempt] = useState(1)
  // The request only starts after the cached design has been rendered completely.
  const canLoad = useDeferredValue(true, !shown.pages.length)

  useEffect(() => {
    if (!canLoad || !hasSource) return
    let isActive = true
    const refresh = async () => {
      try {
        const { design, record } = await ((!id && url && takePrefetchedDesign(url)) ||
          fetchPageDesign({ id, url }))
        if (!design || !isActive) return
        const text = record!.areaData!
        const stored = isSaveCache ? localStorage.getItem(key) : undefined
        if (isSaveCache && stored !== text) {
          // Loads the new views first, so that the new design replaces the cached one in a single step.
          if (stored) await loadViewsOf(design[0].elements)
          localStorage.setItem(key, text)
        }
        if (!isActive) return
        setShown((before) =>
          before.text === text
            ? before
            : { pages: design, langJson: design[0].langJson ?? before.langJson, text },
        )
      } catch (error) {
        console.warn('The page design failed to load:', String(error))
      } finally {
        if (isActive) setLoading(false)
      }
    }
    refresh()
    return () => {
      isActive = false
    }
  }, [id, url, hasSource, isSaveCache, key, attempt, canLoad])

  const reload = () => {
    setLoading(hasSource)
    setAttempt(attempt + 1)
  }
  const hasFailed = !isLoading && !shown.pages.length
  return { ...shown, isLoading, hasFailed, reload }
}
