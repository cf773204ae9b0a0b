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
  /** The design as it is stored. */
  text?: string
}

const storageKey = ({ id, url }: DesignAddress) => `renderPageDataCache-${id ?? ''}-${url ?? ''}`

function readStored(key: string): Shown {
  const text = localStorage.getItem(key) ?? undefined
  const pages = parsePageDesign(text)
  return pages ? { pages, langJson: pages[0].langJson, text } : { pages: [] }
}

/** Asks for a page that is about to open, and for the views of its first frame as soon as the design names them. */
export function prefetchPage(url: string) {
  // The view tells of a failure; the parts of the page need not wait for the view.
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

/** The shop's design of a page: the stored copy at once, then the current one. */
export function usePageDesign({ id, url }: DesignAddress, isSaveCache: boolean) {
  const key = storageKey({ id, url })
  const [shown, setShown] = useState<Shown>(() => (isSaveCache ? readStored(key) : { pages: [] }))
  const isNamed = Boolean(id || url)
  const [isLoading, setLoading] = useState(isNamed)
  const [attempt, setAttempt] = useState(1)
  // A stored copy is drawn to its end before anything else is done.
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
          // With its views at hand the new design takes the old one's place in one step.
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
