import { useEffect, useRef, useState } from 'react'
import { StyleSheet, View } from 'react-native'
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

  return (
    <View style={{ height }}>
      <PagerView
        ref={pager}
        initialPage={0}
        offscreenPageLimit={1}
        scrollEnabled={scrollEnabled}
        onPageSelected={({ nativeEvent }) => {
          onScreen.current = nativeEvent.position
          onChange(nativeEvent.position)
        }}
        style={styles.full}
      >
        {Array.from({ length: count }, (_, index) => (
          <View key={index} collapsable={false} style={{ height }}>
            {seen.includes(index) || Math.abs(index - current) <= 1 ? renderPage(index) : null}
          </View>
        ))}
      </PagerView>
      {/* Until the tabs are pinned, a drag over their page moves the page around them. */}
      {scrollEnabled ? null : <View testID="shield" style={StyleSheet.absoluteFill} />}
    </View>
  )
}

const styles = StyleSheet.create({ full: { flex: 1 } })
