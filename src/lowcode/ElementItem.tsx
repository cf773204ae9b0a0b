/*
 * Renders one element of a page inside its box and decides which box carries the position.
 * `useElementItem` turns the raw element into a filtered configuration, a component name and
 * flags, from which the styles are built. `renderElement` then supplies the content, and a fixed
 * element that has a position is handed to `Pinned`. `connectElement` wraps the frame and provides
 * `bindData`.
 */
import type { ViewStyle } from 'react-native'
import { useSafeAreaInsets } from 'react-native-safe-area-context'

import { tpx, transStatusBarHeight } from '@/base/scale'
import { Box } from '@/components/Box'

import { BackgroundPicture } from './BackgroundPicture'
import { getElementItemStyle, getPagePositionStyle, safeStyle } from './elementStyle'
import { renderElement } from './ElementView'
import { connectElement, type WithData } from './connectElement'
import type { DesignElement, PageDesign } from './pageDesign'
import { Pinned } from './PinnedLayer'
import { useElementItem } from './useElementItem'

export interface ElementItemProps {
  itemData: DesignElement
  /** `false` only in the page designer's preview, which shows every element. */
  disabled?: boolean
  current?: boolean
  idx?: number
  listLength?: number
  pages?: PageDesign
}

const maxWidthStyle: ViewStyle = { maxWidth: tpx(375) }

function ElementFrame({ itemData, bindData, disabled = true }: WithData<ElementItemProps>) {
  // Hooks have to run before the early return below, so that their order stays the same when
  // `showStatus` changes.
  const insets = useSafeAreaInsets()
  const { filterConfig, componentName, showStatus, setStyle, isPosition } = useElementItem({
    itemData,
    bindData,
    disabled,
  })
  if (!showStatus) return null

  const safe = { top: transStatusBarHeight(insets.top), bottom: insets.bottom }
  const isFixed = filterConfig.position === 'fixed'
  // The z-index depends on `isFixed` alone, so a fixed element gets it even if it has no position.
  const place = {
    ...(isPosition && getPagePositionStyle(filterConfig, safe)),
    ...(isFixed && { zIndex: 97 }),
  }
  const { backgroundImage } = filterConfig
  // Later styles win: the element's own style can replace the maximum width and `overflow`, and
  // the position can replace both. With a background image, the position is left out here, because
  // the outer box has it. Applied twice, it would shift the content against its image.
  const box = (
    <Box
      style={safeStyle({
        ...maxWidthStyle,
        overflow: 'hidden',
        ...getElementItemStyle(filterConfig, setStyle),
        ...(!backgroundImage && place),
      })}
    >
      {renderElement('page', { name: componentName, config: filterConfig, disabled, bindData })}
    </Box>
  )
  // The image fills the outer box and comes before the content, which is therefore drawn above it.
  // Since the outer box has the offsets and the z-index, both move together.
  const frame = backgroundImage ? (
    <Box style={safeStyle({ ...maxWidthStyle, ...place })}>
      <BackgroundPicture source={backgroundImage} resizeMode={filterConfig.backgroundImageResizeMode} />
      {box}
    </Box>
  ) : (
    box
  )
  // A fixed element without offsets scrolls with the page.
  return isFixed && isPosition ? <Pinned>{frame}</Pinned> : frame
}

/** Renders an element of a page with its box, background and position. */
export const ElementItem = connectElement(ElementFrame)
