import { createContext, use, useId, type ReactNode } from 'react'
import { StyleSheet, View } from 'react-native'
import { Portal, PortalHost } from 'react-native-teleport'

const LayerName = createContext<string | undefined>(undefined)

/** A page with a layer above it, for what stays in its place while the page scrolls. */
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

/** Puts an element into the layer of its page: the layout or the list around it would cut it off. */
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
  // The layer lets presses through.
  pinned: { pointerEvents: 'auto' },
})
