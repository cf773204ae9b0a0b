import { createContext, use, useId, type ReactNode } from 'react'
import { StyleSheet, View } from 'react-native'
import { Portal, PortalHost } from 'react-native-teleport'

const LayerName = createContext<string | undefined>(undefined)

/** Renders a page with a layer above it, for elements that don't scroll with the page. */
export function PinnedLayer({ children }: { children: ReactNode }) {
  const name = useId()
  return (
    <LayerName value={name}>
      <View style={styles.page}>
        {children}
        <PortalHost name={name} style={styles.layer} />
      </View>
    </LayerName>
  )
}

/** Moves an element to the layer above its page: the layout or list that contains the element would clip it. */
export function Pinned({ children }: { children: ReactNode }) {
  const layer = use(LayerName)
  return (
    <Portal hostName={layer} style={styles.pinned}>
      {children}
    </Portal>
  )
}

const styles = StyleSheet.create({
  page: { flex: 1 },
  layer: { position: 'absolute', top: 0, right: 0, bottom: 0, left: 0 },
  // The layer lets touches through, so its elements have to accept them.
  pinned: { pointerEvents: 'auto' },
})
