import { useState, type ReactNode } from 'react'
import { View, type StyleProp, type ViewStyle } from 'react-native'

import { localStorage } from '@/base/storage'
import { whenVisible } from '@/components/whenVisible'

interface StableHeightProps {
  /** Names the part of the page in storage. */
  name: string
  /** Its data are on their way. */
  isWaiting: boolean
  hasFailed: boolean
  style?: StyleProp<ViewStyle>
  children: ReactNode
}

/**
 * A part of a page that is as high as it was the last time until its data are there: what stands below it does not
 * move under the member's thumb.
 */
export function StableHeight({ name, isWaiting, hasFailed, style, children }: StableHeightProps) {
  const key = `${name}Height`
  const [height, setHeight] = useState(() => Number(localStorage.getItem(key)) || 0)
  const keep = (next: number) => {
    if (isWaiting || hasFailed || next === height) return
    setHeight(next)
    localStorage.setItem(key, String(next))
  }
  return (
    <View
      style={[style, isWaiting && { minHeight: height }]}
      onLayout={whenVisible((layout) => keep(layout.height))}
    >
      {children}
    </View>
  )
}
