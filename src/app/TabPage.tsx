import { useNavigationState, useRoute } from '@react-navigation/native'
import { startTransition, useEffect, useState, type ComponentType } from 'react'
import { Platform, StyleSheet, View } from 'react-native'

import { useScreenFocus } from '@/components/useScreenFocus'

import { afterFirstScreen } from './afterFirstScreen'

/**
 * Content of a tab. The tab bar is rendered first, then the visible tab. Hidden tabs follow later, so that they don't
 * delay the first screen.
 */
export function TabPage({ Screen, bottomSpace = 0 }: { Screen: ComponentType; bottomSpace?: number }) {
  const isFocused = useScreenFocus()
  const { key } = useRoute()
  const isSelected = useNavigationState(({ routes, index }) => routes[index].key === key)
  const [isRendered, setRendered] = useState(false)
  useEffect(() => {
    const render = () => startTransition(() => setRendered(true))
    if (!isFocused) return afterFirstScreen(render)
    render()
  }, [isFocused])
  return (
    <View style={[styles.page, { paddingBottom: bottomSpace }, !isSelected && styles.hidden]}>
      {isRendered ? <Screen /> : null}
    </View>
  )
}

const styles = StyleSheet.create({
  page: { flex: 1 },
  // Web: the tabs are on top of each other. `visibility` hides a tab and keeps its scroll position.
  hidden: Platform.OS === 'web' ? ({ visibility: 'hidden' } as object) : {},
})
