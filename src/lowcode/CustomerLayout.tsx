import { useEffect, useEffectEvent, useState } from 'react'

import { Box } from '@/components/Box'
import type { ApiResponse } from '@/services/response'

import { CustomerElementItem } from './CustomerElementItem'
import {
  customerLayoutCacheMap,
  fetchLayout,
  layoutKey,
  parsePageDesign,
  type DesignSource,
} from './customerLayoutCache'
import { listenToDesigner } from './designerMessages'
import { safeStyle } from './elementStyle'
import { PageDataProvider } from './pageData'
import { normalizePageDesign, type BindData, type PageDesign } from './pageDesign'

export interface CustomerLayoutProps extends DesignSource {
  /** The design as JSON, shown until the current one has loaded. */
  setPagesStr?: string
  /** The parsed design, if `setPagesStr` is missing. */
  setPages?: unknown[]
  /** Data for the elements. Default: the data of the surrounding page. */
  bindData?: BindData
  /** Set it to `true` in the app: by default, the layout is the page designer's preview. */
  disabled?: boolean
  /** Called if the back end has no design with this id or URL. */
  onUnFindPageConfig?: (reply: ApiResponse) => void
}

/**
 * A small page design embedded in a page. Later changes of `id`, `url` and design have no effect. To show another
 * design, change the `key`.
 */
export function CustomerLayout(props: CustomerLayoutProps) {
  const { setPages, bindData, disabled = false, onUnFindPageConfig } = props
  const [{ source, json }] = useState({ source: { id: props.id, url: props.url }, json: props.setPagesStr })
  const [pages, showPages] = useState<PageDesign>(
    () =>
      customerLayoutCacheMap.get(layoutKey(source)) ??
      (json ? parsePageDesign(json) : normalizePageDesign(setPages)) ??
      [],
  )
  const [isPreview] = useState(!disabled)
  const [selectedPath, setSelectedPath] = useState<(number | string)[]>([0])
  const notifyMissing = useEffectEvent((reply: ApiResponse) => onUnFindPageConfig?.(reply))

  useEffect(() => {
    if ((!source.id && !source.url) || customerLayoutCacheMap.has(layoutKey(source))) return
    let isActive = true
    fetchLayout(source).then(
      ({ reply, record, design }) => {
        if (!isActive) return
        // Re-renders only if the shop has changed the design.
        if (design && record?.areaData !== json) showPages(design)
        if (!record) notifyMissing(reply)
      },
      // The request layer has logged the error. The initial design stays.
      () => {},
    )
    return () => {
      isActive = false
    }
  }, [source, json])
  useEffect(() => (isPreview ? listenToDesigner({ showPages, setSelectedPath }) : undefined), [isPreview])

  const backgroundColor = pages[0]?.info.backgroundColor
  const layout = (
    <Box style={backgroundColor ? safeStyle({ backgroundColor }) : undefined}>
      {pages[0]?.elements.map((element, index) => (
        <CustomerElementItem
          key={index}
          itemData={element}
          idx={index}
          disabled={!isPreview}
          currentElementIndex={selectedPath}
        />
      ))}
    </Box>
  )
  return bindData ? <PageDataProvider bindData={bindData}>{layout}</PageDataProvider> : layout
}
