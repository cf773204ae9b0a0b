import { Platform, type ViewStyle } from 'react-native'

import { $emit } from '@/base/events'
import { tpx } from '@/base/scale'
import { Box } from '@/components/Box'

import { BackgroundPicture } from './BackgroundPicture'
import { getElementItemStyle, getPositionStyle, safeStyle } from './elementStyle'
import { renderElement } from './ElementView'
import { connectElement, type WithData } from './connectElement'
import type { DesignElement } from './pageDesign'
import { Pinned } from './PinnedLayer'
import { useElementItem } from './useElementItem'

type Step = number | string

export interface CustomerElementItemProps {
  itemData: DesignElement
  /** `false` only in the page designer's preview, which shows every element. */
  disabled?: boolean
  idx?: number
  /** Path of the parent element, from the top of the layout. */
  parentKeys?: Step[]
  /** Path of the element that is selected in the page designer. */
  currentElementIndex?: Step[]
}

const noKeys: Step[] = []

const editorEvents = {
  selectElement: 'selectPcElement',
  removeElement: 'removePcElement',
  copyElement: 'copyPcElement',
  moveElementUp: 'movePcElementUp',
  moveElementDown: 'movePcElementDown',
} as const

/** Edit operations for the page designer. Each emits an event with the path of the element that is edited. */
const editorOperations = (parentKeys: Step[]) =>
  Object.fromEntries(
    Object.entries(editorEvents).map(([name, event]) => [
      name,
      (steps: Step | Step[]) => $emit(event, parentKeys.concat(steps)),
    ]),
  ) as Record<keyof typeof editorEvents, (steps: Step | Step[]) => void>

export function useCustomerElementItem({
  idx = -1,
  parentKeys = noKeys,
  currentElementIndex = noKeys,
  ...props
}: WithData<CustomerElementItemProps>) {
  return {
    ...useElementItem(props),
    ...(props.disabled === false && editorOperations(parentKeys)),
    currentElementIndexStr: currentElementIndex.join('x'),
    itemIdxStr: [...parentKeys, idx].join('x'),
  }
}

const maxWidthStyle: ViewStyle = { maxWidth: tpx(375) }
const selected: ViewStyle = { borderWidth: 1, borderStyle: 'solid', borderColor: '#000' }

function LayoutElementFrame(props: WithData<CustomerElementItemProps>) {
  const { itemData, bindData, disabled = true, idx = -1, parentKeys, currentElementIndex } = props
  const { filterConfig, componentName, showStatus, setStyle, isPosition, ...paths } =
    useCustomerElementItem(props)
  if (!showStatus) return null

  const isSelected = !disabled && Platform.OS !== 'web' && paths.currentElementIndexStr === paths.itemIdxStr
  const frame = (
    <Box
      style={safeStyle({
        overflow: 'hidden',
        ...(isSelected && selected),
        ...getElementItemStyle(filterConfig, setStyle),
        ...maxWidthStyle,
        ...(isPosition && getPositionStyle(filterConfig, idx)),
      })}
    >
      <BackgroundPicture
        source={filterConfig.backgroundImage}
        resizeMode={filterConfig.backgroundImageResizeMode}
      />
      {renderElement('layout', {
        name: componentName,
        config: filterConfig,
        itemData,
        bindData,
        disabled,
        idx,
        parentKeys,
        currentElementIndex,
      })}
    </Box>
  )
  return isPosition && filterConfig.position === 'fixed' ? <Pinned>{frame}</Pinned> : frame
}

/** Renders an element of a custom layout with its box, background and position. */
export const CustomerElementItem = connectElement(LayoutElementFrame)
