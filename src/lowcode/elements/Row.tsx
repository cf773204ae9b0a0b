/*
 * Lays out columns next to each other in a pressable box, wrapping them unless the design forbids
 * it. Each column gets its index and the row's key path, from which it builds its own path.
 */
import type { ViewStyle } from 'react-native'

import { ClickArea } from '../ClickArea'
import { safeStyle, scaled } from '../elementStyle'
import type { DesignElement, ElementViewProps } from '../pageDesign'
import { Col } from './Col'

interface RowConfig {
  children?: DesignElement[]
  justifyContent?: ViewStyle['justifyContent']
  alignItems?: string
  isNoWrap?: boolean
}

/**
 * Any other name gives `undefined`, which leaves the flexbox default in place.
 */
const alignments: Record<string, ViewStyle['alignItems']> = {
  top: 'flex-start',
  middle: 'center',
  bottom: 'flex-end',
}

const noKeys: (number | string)[] = []

export function Row(props: ElementViewProps<RowConfig>) {
  const { config, disabled, currentElementIndex, idx = -1, parentKeys = noKeys } = props
  // A row with `idx` 3 passes [3], and its second column extends that to [3, 1].
  const path = [...parentKeys, idx]
  // A size of 0 is falsy and adds no style below, so the row is then sized by its layout.
  const width = scaled(config.width)
  const height = scaled(config.height)
  const style: ViewStyle = {
    flexDirection: 'row',
    justifyContent: config.justifyContent,
    alignItems: alignments[config.alignItems ?? ''],
    flexWrap: config.isNoWrap ? 'nowrap' : 'wrap',
    ...(width && { width }),
    ...(height && { height }),
  }
  return (
    <ClickArea action={config.clickAction} style={safeStyle(style)}>
      {config.children?.filter(Boolean).map((column, index) => (
        <Col
          key={index}
          itemData={column}
          disabled={disabled}
          idx={index}
          parentKeys={path}
          currentElementIndex={currentElementIndex}
        />
      ))}
    </ClickArea>
  )
}
