/*
 * Draws a box with a background picture and its child elements, in a row or a column.
 * `useElementItem` turns the raw `itemData` into `filterConfig`, and from there on the drawing
 * relies on that result alone. Each child gets the key path of this box, so nested boxes can
 * extend it.
 */
import type { ViewStyle } from 'react-native'

import { tpx } from '@/base/scale'

import { BackgroundPicture } from '../BackgroundPicture'
import { ClickArea } from '../ClickArea'
import { CustomerElementItem, type CustomerElementItemProps } from '../CustomerElementItem'
import { getElementItemStyle, safeStyle } from '../elementStyle'
import { connectElement, type WithData } from '../connectElement'
import type { DesignElement } from '../pageDesign'
import { useElementItem } from '../useElementItem'

/**
 * Shared between boxes, so it must not be changed in place; `path` copies it.
 */
const noKeys: (number | string)[] = []

function ColFrame(props: WithData<CustomerElementItemProps>) {
  const { itemData, bindData, disabled, currentElementIndex, idx = 0, parentKeys = noKeys } = props
  const { filterConfig, showStatus, setStyle } = useElementItem({ itemData, bindData, disabled })
  // Indices from the outermost element down to this one: parent keys [2] and `idx` 1 give [2, 1].
  const path = [...parentKeys, idx]
  // Must stay below the hook, which has to run in each render even while the box is hidden.
  if (!showStatus) return null

  const { isColumn, isFlex, justifyContent, alignItems, clickAction } = filterConfig
  // Empty entries go first, so children are numbered without gaps: in [a, null, b], b gets index
  // 1.
  const items: DesignElement[] = (filterConfig.items ?? []).filter(Boolean)
  const layout: ViewStyle = {
    flexDirection: isColumn ? 'column' : 'row',
    ...((isFlex || isColumn) && { justifyContent, alignItems }),
    // Keeps an empty column visible in the page designer.
    ...(typeof filterConfig.width !== 'number' && !items.length && { width: tpx(100) }),
  }
  return (
    <ClickArea
      action={clickAction}
      style={safeStyle(getElementItemStyle(filterConfig, { ...layout, ...setStyle }))}
    >
      <BackgroundPicture
        source={filterConfig.backgroundImage}
        resizeMode={filterConfig.backgroundImageResizeMode}
      />
      {items.map((item, index) => (
        <CustomerElementItem
          key={index}
          itemData={item}
          disabled={disabled}
          idx={index}
          parentKeys={path}
          currentElementIndex={currentElementIndex}
        />
      ))}
    </ClickArea>
  )
}

/** A box with elements side by side or below each other. */
export const Col = connectElement(ColFrame)
