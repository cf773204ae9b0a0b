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
  /** The tab that the pager shows or moves to. Android reports a tab only after the movement. */
  const pagerIndex = useRef(0)
  const [visited, setVisited] = useState([current])
  if (!visited.includes(current)) setVisited([...visited, current])

  useEffect(() => {
    if (current === pagerIndex.current) return
    pagerIndex.current = current
    pager.current?.setPage(current)
  }, [current])

  // With `scrollEnabled={false}`, drags scroll the surrounding page, and taps still work.
  return (
    <PagerView
      ref={pager}
      initialPage={0}
      offscreenPageLimit={1}
      scrollEnabled={scrollEnabled}
      onPageSelected={({ nativeEvent }) => {
        pagerIndex.current = nativeEvent.position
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
