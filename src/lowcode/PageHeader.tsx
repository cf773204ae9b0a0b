import type { ReactNode } from 'react'
import { View } from 'react-native'
import { useSafeAreaInsets } from 'react-native-safe-area-context'

import { tpx, transStatusBarHeight } from '@/base/scale'

import { ElementView } from './ElementView'
import type { BindData, PageInfo } from './pageDesign'
import type { PageSplit } from './splitElementData'

export interface PageHeaderProps {
  split: PageSplit
  info: PageInfo
  bindData: BindData
  disabled?: boolean
  /** Height of the strip behind the status bar, for pages without a header. */
  stripHeight?: number
  stripColor?: string
  /** Back button for a page whose design has neither a title nor a header. */
  topBar?: ReactNode
}

/** The top of a page: its own header, a bar with its title, or only the strip behind the status bar. */
export function PageHeader(props: PageHeaderProps) {
  const { split, info, bindData, disabled = true, topBar } = props
  const insets = useSafeAreaInsets()
  const { designHeader, headerBar, stickyHeader, header } = split
  const shared = { bindData, disabled, current: false, statusBarColor: info.statusBarColor }

  const isHeaderHidden = designHeader ? designHeader.config.isFixed : stickyHeader
  const hasBar = headerBar ? headerBar.config.showStyle === 'static' : Boolean(info.title)
  if (topBar && (isHeaderHidden || !(designHeader || hasBar))) return topBar
  if (isHeaderHidden) return null
  if (designHeader) {
    return (
      <ElementView name="DesignHeader" config={designHeader.config} index={designHeader.orgIdx} {...shared} />
    )
  }
  const strip = transStatusBarHeight(insets.top)
  if (info.title || headerBar) {
    return (
      // Reserves the height of the bar, so that the page doesn't jump when the chunk of the bar has loaded.
      <View style={{ minHeight: strip + (hasBar ? tpx(40) : 0) }}>
        <ElementView
          name="HeaderBar"
          config={headerBar?.config}
          index={headerBar?.orgIdx}
          title={info.title}
          {...shared}
        />
      </View>
    )
  }
  if (info.hiddenDefaultStatusBar || header) return null
  const height = props.stripHeight ?? strip
  return <View style={{ height, backgroundColor: props.stripColor ?? info.statusBarColor }} />
}
