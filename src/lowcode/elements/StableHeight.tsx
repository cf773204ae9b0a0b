import { useState, type ReactNode } from 'react'
import { View, type StyleProp, type ViewStyle } from 'react-native'

import { localStorage } from '@/base/storage'
import { whenVisible } from '@/components/whenVisible'

interface StableHeightProps {
  /** Prefix of the storage key. */
  name: string
  /** Whether the data of the content is loading. */
  isWaiting: boolean
  hasFailed: boolean
  style?: StyleProp<ViewStyle>
  children: ReactNode
}

/**
 * Keeps the height of the last visit until the content has loaded, so that nothing below moves while the member is
 * about to tap it.
 */
export function StableHeight({ name, isWaiting, hasFailed, style, children }: StableHeightProps) {
  const key = `${name}Height`
  const [height, setHeight] = useState(() => Number(localStorage.getItem(key)) || 0)
  const storeHeight = (next: number) => {
    if (isWaiting || hasFailed || next === height) return
    setHeight(next)
    localStorage.setItem(key, String(next))
  }
  return (
    <View
      style={[style, isWaiting && { minHeight: height }]}
      onLayout={whenVisible((layout) => storeHeight(layout.height))}
    >
      {children}
    </View>
  )
}
