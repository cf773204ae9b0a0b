import { useDeferredValue, type ComponentType } from 'react'
import { Platform, StyleSheet, View } from 'react-native'

import { useScreenFocus } from '@/components/useScreenFocus'

/** Hidden tabs are drawn as soon as the shown one is there, so that they do not hold it up. */
export function TabPage({ Screen, bottomSpace = 0 }: { Screen: ComponentType; bottomSpace?: number }) {
  const isShown = useScreenFocus()
  const isTime = useDeferredValue(true, false)
  return (
    <View style={[styles.page, { paddingBottom: bottomSpace }, !isShown && styles.hidden]}>
      {isShown || isTime ? <Screen /> : null}
    </View>
  )
}

const styles = StyleSheet.create({
  page: { flex: 1 },
  // In a browser the tabs lie on top of each other; this way a hidden one keeps its layout and its place.
  hidden: Platform.OS === 'web' ? ({ visibility: 'hidden' } as object) : {},
})
