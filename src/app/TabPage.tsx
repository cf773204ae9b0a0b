import { useNavigationState, useRoute } from '@react-navigation/native'
import { startTransition, useEffect, useState, type ComponentType } from 'react'
import { Platform, StyleSheet, View } from 'react-native'

import { useScreenFocus } from '@/components/useScreenFocus'

import { afterFirstScreen } from './afterFirstScreen'

/**
 * The bar of tabs stands first, then comes the page that is shown. Hidden ones are drawn once that one stands, so that
 * they do not hold it up.
 */
export function TabPage({ Screen, bottomSpace = 0 }: { Screen: ComponentType; bottomSpace?: number }) {
  const isShown = useScreenFocus()
  const { key } = useRoute()
  const isChosen = useNavigationState(({ routes, index }) => routes[index].key === key)
  const [isDrawn, setDrawn] = useState(false)
  useEffect(() => {
    const draw = () => startTransition(() => setDrawn(true))
    if (!isShown) return afterFirstScreen(draw)
    draw()
  }, [isShown])
  return (
    <View style={[styles.page, { paddingBottom: bottomSpace }, !isChosen && styles.hidden]}>
      {isDrawn ? <Screen /> : null}
    </View>
  )
}

const styles = StyleSheet.create({
  page: { flex: 1 },
  // In a browser the tabs lie on top of each other; this way a hidden one keeps its layout and its place. The chosen one
  // stays in sight while another screen slides over it.
  hidden: Platform.OS === 'web' ? ({ visibility: 'hidden' } as object) : {},
})
