/*
 * Lays out the root of the app: the screens fill a column, and above them lies one portal host for
 * each entry of `layers`, stacked in array order. An `Overlay` anywhere in the tree names a layer
 * as its `hostName` and is rendered in the host of that name. Later siblings are drawn on top, so
 * the press-blocking view has to come after the hosts.
 */
import type { ReactNode } from 'react'
import { Platform, StyleSheet, View } from 'react-native'
import { PortalHost, PortalProvider } from 'react-native-teleport'

import { columnWidth } from '@/base/scale'

import { GlobalPreviewImages } from '../preview/GlobalPreviewImages'
import { colors } from '../style'
import { GlobalAlert } from './GlobalAlert'
import { GlobalPageActionSheet } from './GlobalPageActionSheet'
import { GlobalPageLoading } from './GlobalPageLoading'
import { GlobalPageToast } from './GlobalPageToast'
import { GlobalPageUpdate } from './GlobalPageUpdate'
import { extendPressBlock, layers, useArePressesBlocked, useIsCovered } from './overlayStack'
import { inertProps } from './focusScope'

/**
 * Answers `onStartShouldSetResponder` of the blocking view. Returning true makes that view the
 * responder, so the touch triggers nothing underneath.
 */
function extendBlock() {
  extendPressBlock()
  return true
}

/** Root view of the app: the screens, and above them the hosts of the overlays. */
export function OverlayHosts({ children }: { children: ReactNode }) {
  // Without an `order`, the question concerns the screens; an `Overlay` passes its own.
  const isCovered = useIsCovered()
  // An `Overlay` that unmounts within the double-tap time calls `blockPresses` with the rest of
  // it. Its own shield is gone by then, so the blocking view takes over.
  const isBlocked = useArePressesBlocked()
  return (
    <PortalProvider>
      <View style={styles.ground}>
        <View style={styles.column}>
          <View style={styles.screens} {...inertProps(isCovered)}>
            {children}
          </View>
          {layers.map((layer) => (
            <PortalHost key={layer} name={layer} style={styles.host} />
          ))}
          {isBlocked ? (
            <View style={styles.host} collapsable={false} onStartShouldSetResponder={extendBlock} />
          ) : null}
          <GlobalPageLoading />
          <GlobalPreviewImages />
          <GlobalAlert />
          <GlobalPageActionSheet />
          <GlobalPageUpdate />
          <GlobalPageToast />
        </View>
      </View>
    </PortalProvider>
  )
}

const styles = StyleSheet.create({
  ground: { flex: 1, alignItems: 'center', backgroundColor: '#E4E8EF' },
  column: {
    flex: 1,
    width: '100%',
    overflow: 'hidden',
    ...(Platform.OS === 'web' && { maxWidth: columnWidth }),
  },
  screens: { flex: 1, backgroundColor: colors.surface },
  host: { position: 'absolute', top: 0, right: 0, bottom: 0, left: 0 },
})
