import { useEffect, useRef, useState } from 'react'
import { View } from 'react-native'
import PagerView from 'react-native-pager-view'

import type { TabPagesProps } from './tabPagesProps'

/**
 * Renders swipeable tabs: those already visited, which keep their scroll position, and the neighbours of the current
 * one.
 */
export function TabPages({ count, current, onChange, height, scrollEnabled, renderPage }: TabPagesProps) {
  const pager = useRef<PagerView>(null)
  const shownIndex = useRef(0)
  const [visited, setVisited] = useState([current])
  if (!visited.includes(current)) setVisited([...visited, current])

  useEffect(() => {
    if (current !== shownIndex.current) pager.current?.setPage(current)
  }, [current])

  // With `scrollEnabled={false}`, drags scroll the surrounding page, and taps still work.
  return (
    <PagerView
      ref={pager}
      initialPage={0}
      offscreenPageLimit={1}
      scrollEnabled={scrollEnabled}
      onPageSelected={({ nativeEvent }) => {
        shownIndex.current = nativeEvent.position
        onChange(nativeEvent.position)
      }}
      style={{ height }}
    >
      {Array.from({ length: count }, (_, index) => (
        <View key={index} collapsable={false} style={{ height }}>
          {visited.includes(index) || Math.abs(index - current) <= 1 ? renderPage(index) : null}
        </View>
      ))}
    </PagerView>
  )
}
