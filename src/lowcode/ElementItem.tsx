import { StyleSheet, View } from 'react-native'
import { useSafeAreaInsets } from 'react-native-safe-area-context'

import { tpx, transStatusBarHeight } from '@/base/scale'

import { BackgroundPicture } from './BackgroundPicture'
import { getElementItemStyle, getPagePositionStyle } from './elementStyle'
import { drawElement } from './ElementView'
import { guardElement } from './guardElement'
import type { BindData, DesignElement, PageDesign } from './pageDesign'
import { useElementItem } from './useElementItem'

export interface ElementItemProps {
  itemData: DesignElement
  bindData: BindData
  /** False only in the designer's preview, which shows every element. */
  disabled?: boolean
  current?: boolean
  idx?: number
  listLength?: number
  pages?: PageDesign
}

function ElementFrame({ itemData, bindData, disabled = true }: ElementItemProps) {
  const insets = useSafeAreaInsets()
  const { filterConfig, componentName, showStatus, setStyle, isPosition } = useElementItem({
    itemData,
    bindData,
    disabled,
  })
  if (!showStatus) return null

  const safe = { top: transStatusBarHeight(insets.top), bottom: insets.bottom }
  const isFixed = filterConfig.position === 'fixed'
  const place = [isPosition && getPagePositionStyle(filterConfig, safe), isFixed && styles.above]
  const { backgroundImage } = filterConfig
  const frame = (
    <View style={[styles.frame, getElementItemStyle(filterConfig, setStyle), !backgroundImage && place]}>
      {drawElement('page', { name: componentName, config: filterConfig, disabled, bindData })}
    </View>
  )
  if (!backgroundImage) return frame
  return (
    <View style={[styles.outer, place]}>
      <BackgroundPicture source={backgroundImage} resizeMode={filterConfig.backgroundImageResizeMode} />
      {frame}
    </View>
  )
}

/** An element of a page in its frame. */
export const ElementItem = guardElement(ElementFrame)

const styles = StyleSheet.create({
  outer: { maxWidth: tpx(375) },
  frame: { maxWidth: tpx(375), overflow: 'hidden' },
  above: { zIndex: 97 },
})
