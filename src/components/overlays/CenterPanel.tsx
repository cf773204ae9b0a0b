/*
 * Shows its children in a box in the middle of a dimmed overlay. The parent owns `visible`: the
 * panel never closes itself but calls `onRequestClose`, and stays rendered after `visible` turns
 * false until `useOpenAnimation` reports that it is no longer present.
 */
import type { ReactNode } from 'react'
import { Animated, Pressable, StyleSheet, View, type StyleProp, type ViewStyle } from 'react-native'

import { tpx } from '@/base/scale'

import { colors, radius, shadow, space } from '../style'
import { useViewport } from '../useViewport'
import { useOpenAnimation } from '../useOpenAnimation'
import { Overlay } from './Overlay'
import { scrollsAsWhole } from './scrollsAsWhole'

export interface CenterPanelProps {
  visible: boolean
  /** Screen reader label, announced when the panel opens. */
  label: string
  /** Called by the back button and Escape. */
  onRequestClose: () => void
  /** Whether a tap beside the panel closes it, too. */
  closesOnBackdropPress?: boolean
  children: ReactNode
  /**
   * Applied after the panel's own styles, so it can replace its width or padding. On low viewports
   * `scrollsAsWhole` comes last and wins over both.
   */
  style?: StyleProp<ViewStyle>
}

/**
 * The backdrop button is rendered before the panel and so lies beneath it: taps inside the panel
 * don't reach it.
 */
export function CenterPanel({
  visible,
  label,
  onRequestClose,
  closesOnBackdropPress,
  children,
  style,
}: CenterPanelProps) {
  const { present, progress } = useOpenAnimation(visible, { duration: 200 })
  const { isLow } = useViewport()
  // Tests `present`, not `visible`, since the overlay must outlive `visible` to fade out. The
  // hooks stand above this return because they have to run in every render.
  if (!present) return null
  return (
    <Overlay layer="sheet" label={label} onRequestClose={onRequestClose} leaving={!visible} hidesWithScreen>
      <Animated.View style={[styles.dim, { opacity: progress }]}>
        {closesOnBackdropPress ? (
          <Pressable
            style={StyleSheet.absoluteFill}
            tabIndex={-1}
            accessible={false}
            onPress={onRequestClose}
          />
        ) : null}
        <View style={[styles.panel, style, isLow && scrollsAsWhole]}>{children}</View>
      </Animated.View>
    </Overlay>
  )
}

const styles = StyleSheet.create({
  dim: {
    flex: 1,
    alignItems: 'center',
    justifyContent: 'center',
    padding: space.l,
    backgroundColor: colors.dim,
  },
  panel: {
    width: '100%',
    maxWidth: tpx(335),
    maxHeight: '85%',
    padding: space.l,
    gap: space.l,
    borderRadius: radius.l,
    backgroundColor: colors.surface,
    ...shadow.raised,
  },
})
