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
  /** The strip behind the status bar on pages without any header. */
  stripHeight?: number
  stripColor?: string
  /** The way back from a page whose design has neither a title nor a header. */
  topBar?: ReactNode
}

/** The top of a page: its own header, or a bar with its title, or the strip behind the status bar. */
export function PageHeader(props: PageHeaderProps) {
  const { split, info, bindData, disabled = true, topBar } = props
  const insets = useSafeAreaInsets()
  const { designHeader, headerBar, stickyHeader, header } = split
  const shared = { bindData, disabled, current: false, statusBarColor: info.statusBarColor }

  const isLeftOut = designHeader ? designHeader.config.isFixed : stickyHeader
  const hasRow = headerBar ? headerBar.config.showStyle === 'static' : Boolean(info.title)
  if (topBar && (isLeftOut || !(designHeader || hasRow))) return topBar
  if (isLeftOut) return null
  if (designHeader) {
    return (
      <ElementView name="DesignHeader" config={designHeader.config} index={designHeader.orgIdx} {...shared} />
    )
  }
  const strip = transStatusBarHeight(insets.top)
  if (info.title || headerBar) {
    return (
      // The page does not move when the code of its bar comes.
      <View style={{ minHeight: strip + (hasRow ? tpx(40) : 0) }}>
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
