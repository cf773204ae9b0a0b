import type { ReactNode } from 'react'
import { StyleSheet, View } from 'react-native'
import { PortalHost, PortalProvider } from 'react-native-teleport'

import { GlobalPreviewImages } from '../preview/GlobalPreviewImages'
import { GlobalAlert } from './GlobalAlert'
import { GlobalPageActionSheet } from './GlobalPageActionSheet'
import { GlobalPageLoading } from './GlobalPageLoading'
import { GlobalPageToast } from './GlobalPageToast'
import { GlobalPageUpdate } from './GlobalPageUpdate'
import { layers, useIsCovered } from './openOverlays'
import { outOfReach } from './reach'

/** The root of what is seen: the screens, and above them the hosts of all that covers a screen. */
export function OverlayHosts({ children }: { children: ReactNode }) {
  const covered = useIsCovered()
  return (
    <PortalProvider>
      <View style={styles.screens} {...outOfReach(covered)}>
        {children}
      </View>
      {layers.map((layer) => (
        <PortalHost key={layer} name={layer} style={styles.host} />
      ))}
      <GlobalPageLoading />
      <GlobalPreviewImages />
      <GlobalAlert />
      <GlobalPageActionSheet />
      <GlobalPageUpdate />
      <GlobalPageToast />
    </PortalProvider>
  )
}

const styles = StyleSheet.create({
  screens: { flex: 1 },
  host: { position: 'absolute', top: 0, right: 0, bottom: 0, left: 0 },
})
