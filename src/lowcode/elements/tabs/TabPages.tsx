import { useEffect, useRef, useState } from 'react'
import { View } from 'react-native'
import PagerView from 'react-native-pager-view'

import type { TabPagesProps } from './tabPagesProps'

/**
 * The pages of some tabs, to be swiped through. Built are those that the member has seen, which keep their place,
 * and the neighbours of the one on screen.
 */
export function TabPages({ count, current, onChange, height, scrollEnabled, renderPage }: TabPagesProps) {
  const pager = useRef<PagerView>(null)
  const onScreen = useRef(0)
  const [seen, setSeen] = useState([current])
  if (!seen.includes(current)) setSeen([...seen, current])

  useEffect(() => {
    if (current !== onScreen.current) pager.current?.setPage(current)
  }, [current])

  // While neither the pager nor the lists in it may scroll, drags move the page around them and taps still count.
  return (
    <PagerView
      ref={pager}
      initialPage={0}
      offscreenPageLimit={1}
      scrollEnabled={scrollEnabled}
      onPageSelected={({ nativeEvent }) => {
        onScreen.current = nativeEvent.position
        onChange(nativeEvent.position)
      }}
      style={{ height }}
    >
      {Array.from({ length: count }, (_, index) => (
        <View key={index} collapsable={false} style={{ height }}>
          {seen.includes(index) || Math.abs(index - current) <= 1 ? renderPage(index) : null}
        </View>
      ))}
    </PagerView>
  )
}
