import { useEffect, useEffectEvent, useState } from 'react'

import { Box } from '@/components/Box'
import type { ApiResponse } from '@/services/response'

import { CustomerElementItem } from './CustomerElementItem'
import {
  customerLayoutCacheMap,
  fetchLayout,
  layoutKey,
  parsePageDesign,
  type DesignAddress,
} from './customerLayoutCache'
import { listenToDesigner } from './designerMessages'
import { safeStyle } from './elementStyle'
import { PageDataProvider } from './pageData'
import { readPageDesign, type BindData, type PageDesign } from './pageDesign'

export interface CustomerLayoutProps extends DesignAddress {
  /** The design as JSON text, shown at once. */
  setPagesStr?: string
  /** The design as records, where there is no text. */
  setPages?: unknown[]
  /** What its elements show; without it, the data of the page around it. */
  bindData?: BindData
  /** True for members; without it the layout is the designer's preview. */
  disabled?: boolean
  /** The server holds no design of that address. */
  onUnFindPageConfig?: (reply: ApiResponse) => void
}

/**
 * A small design within a page. What is given with the first draw holds for the view's life: place it under a key
 * that changes with the design's id.
 */
export function CustomerLayout(props: CustomerLayoutProps) {
  const { setPages, bindData, disabled = false, onUnFindPageConfig } = props
  const [{ address, text }] = useState({ address: { id: props.id, url: props.url }, text: props.setPagesStr })
  const [pages, showPages] = useState<PageDesign>(
    () =>
      customerLayoutCacheMap.get(layoutKey(address)) ??
      (text ? parsePageDesign(text) : readPageDesign(setPages)) ??
      [],
  )
  const [isPreview] = useState(!disabled)
  const [selectedPath, setSelectedPath] = useState<(number | string)[]>([0])
  const tellMissing = useEffectEvent((reply: ApiResponse) => onUnFindPageConfig?.(reply))

  useEffect(() => {
    if ((!address.id && !address.url) || customerLayoutCacheMap.has(layoutKey(address))) return
    let shown = true
    fetchLayout(address).then(
      ({ reply, record, design }) => {
        if (!shown) return
        // Drawn anew only where the shop has changed it.
        if (design && record?.areaData !== text) showPages(design)
        if (!record) tellMissing(reply)
      },
      // The request layer has reported it; the static design stays.
      () => {},
    )
    return () => {
      shown = false
    }
  }, [address, text])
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
