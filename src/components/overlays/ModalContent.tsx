/*
 * Lays out a sliding panel over a dimmed background, for any of four directions. The caller owns
 * both animated values and `visible`; this component only maps them to styles. `panelPosition`
 * decides where the panel rests, and `offset` shifts it from there by `slideAnim`. The content
 * stays mounted while `visible` is false, but then takes no touches.
 */
import type { ReactNode } from 'react'
import { Animated, Pressable, StyleSheet, type StyleProp, type ViewStyle } from 'react-native'
import { useSafeAreaInsets } from 'react-native-safe-area-context'

import { tpx, transStatusBarHeight } from '@/base/scale'

import { CloseButton } from '../CloseButton'
import { useViewport } from '../useViewport'
import { inertProps } from './focusScope'
import { scrollsAsWhole } from './scrollsAsWhole'

export type SlideDirection = 'bottom' | 'top' | 'left' | 'right'

export interface ModalContentProps {
  visible: boolean
  overlayColor: string
  /** Opacity of background and panel, 0 to 1. */
  overlayAnim: Animated.Value
  /** Distance of the panel from its final position, in points. */
  slideAnim: Animated.Value
  /**
   * The edge at which the panel rests and from which it slides in.
   */
  slideDirection: SlideDirection
  borderRadius: number
  /**
   * Size of the panel along the direction in which it slides: the height for `bottom` and `top`,
   * but the width for `left` and `right`.
   */
  modalHeight: number
  backgroundColor: string
  showCloseButton: boolean
  closeButtonStyle?: StyleProp<ViewStyle>
  closeIconStyle?: StyleProp<ViewStyle>
  contentStyle?: StyleProp<ViewStyle>
  /** Has no effect, as the panel can't be dragged, but callers set it. */
  disableDragToClose?: boolean
  onBackdropPress: () => void
  onClose: () => void
  onRequestClose?: () => void
  children?: ReactNode
  /** Whether the panel covers only the view that contains it, not the whole window. */
  useCustomModal?: boolean
}

/** The dimmed background and the panel that slides in above it. */
export function ModalContent({
  visible,
  overlayColor,
  overlayAnim,
  slideAnim,
  slideDirection,
  borderRadius,
  modalHeight,
  backgroundColor,
  showCloseButton,
  closeButtonStyle,
  closeIconStyle,
  contentStyle,
  onBackdropPress,
  onClose,
  onRequestClose,
  children,
  useCustomModal = false,
}: ModalContentProps) {
  const { isLow } = useViewport()
  const insets = useSafeAreaInsets()
  // Space kept free above a bottom panel. Inside a containing view there is no status bar to
  // avoid, so it is 0.
  const top = useCustomModal ? 0 : transStatusBarHeight(insets.top)
  // The close button calls both callbacks, `onRequestClose` first. A tap on the background calls
  // only `onBackdropPress`.
  const handleCloseButton = () => {
    onRequestClose?.()
    onClose()
  }
  return (
    <Animated.View
      style={[
        useCustomModal ? styles.overCaller : styles.full,
        { backgroundColor: overlayColor, opacity: overlayAnim, pointerEvents: visible ? 'auto' : 'none' },
      ]}
      {...inertProps(!visible)}
    >
      <Pressable
        style={[styles.free, { minHeight: top }]}
        tabIndex={-1}
        accessible={false}
        onPress={onBackdropPress}
      />
      <Animated.View
        style={[
          { backgroundColor },
          panelPosition(slideDirection, modalHeight, borderRadius),
          offset(slideDirection, slideAnim),
        ]}
      >
        {showCloseButton ? (
          <CloseButton onPress={handleCloseButton} style={[styles.close, closeButtonStyle, closeIconStyle]} />
        ) : null}
        <Animated.View style={[styles.content, contentStyle, isLow && scrollsAsWhole]}>
          {children}
        </Animated.View>
      </Animated.View>
    </Animated.View>
  )
}

/**
 * The sign of `slide` is up to the caller: positive values move the panel down or right, so a
 * panel at the top or left needs negative ones to leave the screen.
 */
function offset(direction: SlideDirection, slide: Animated.Value) {
  if (direction === 'bottom' || direction === 'top') return { transform: [{ translateY: slide }] }
  if (direction === 'left' || direction === 'right') return { transform: [{ translateX: slide }] }
  return undefined
}

/**
 * Rounds only the corners that face away from the panel's edge: a left panel gets them on its
 * right side.
 */
function panelPosition(direction: SlideDirection, extent: number, radius: number): ViewStyle | undefined {
  const [topLeft, topRight, bottomLeft, bottomRight] = [
    { borderTopLeftRadius: radius },
    { borderTopRightRadius: radius },
    { borderBottomLeftRadius: radius },
    { borderBottomRightRadius: radius },
  ]
  // No absolute position: an open keyboard would push the panel under the status bar instead of shrinking it.
  if (direction === 'bottom') return { height: extent, flexShrink: 1, ...topLeft, ...topRight }
  // These panels are positioned absolutely and take no space in the column, so the background
  // button fills all of it behind them.
  const positions: Record<Exclude<SlideDirection, 'bottom'>, ViewStyle> = {
    top: { left: 0, right: 0, top: 0, height: extent, ...bottomLeft, ...bottomRight },
    left: { top: 0, bottom: 0, left: 0, width: extent, ...topRight, ...bottomRight },
    right: { top: 0, bottom: 0, right: 0, width: extent, ...topLeft, ...bottomLeft },
  }
  // The limits of 100% keep a panel whose `extent` exceeds the window within it. A direction
  // outside the type gives no position style, just as `offset` then gives no shift.
  return (
    positions[direction] && {
      position: 'absolute',
      maxWidth: '100%',
      maxHeight: '100%',
      ...positions[direction],
    }
  )
}

const styles = StyleSheet.create({
  full: { flex: 1 },
  overCaller: { position: 'absolute', top: 0, right: 0, bottom: 0, left: 0, zIndex: 1000 },
  free: { flexGrow: 1 },
  close: { position: 'absolute', top: tpx(15), right: tpx(15), zIndex: 1 },
  content: { flex: 1, padding: tpx(20) },
})
