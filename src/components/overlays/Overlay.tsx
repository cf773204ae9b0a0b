import { useEffect, useEffectEvent, useRef, useState, type ReactNode } from 'react'
import { KeyboardAvoidingView, StyleSheet, View, type Role, type ViewInstance } from 'react-native'
import { Portal } from 'react-native-teleport'

import { timeLeft } from '@/base/timeLeft'

import { useScreenFocus } from '../useScreenFocus'
import { InOverlayContext } from './InOverlayContext'
import { addOverlay, doubleTapMs, blockPresses, nextOrder, useIsCovered, type Layer } from './overlayStack'
import { findFocusedControl, moveFocusInto, inertProps } from './focusScope'

export interface OverlayProps {
  /** Layer of the app in which the overlay is rendered. Within a layer, the overlay opened last is on top. */
  layer: Layer
  /** Screen reader label, announced when the overlay opens. */
  label?: string
  role?: Role
  /**
   * Called by Android's back button, Escape and the escape gesture of screen readers. Without this function, they act
   * on the view below the overlay.
   */
  onRequestClose?: () => void
  /** Whether the closing animation runs: until its end the overlay blocks all presses. */
  leaving?: boolean
  /** Whether the overlay is hidden, but stays mounted, while another screen covers the one that opened it. */
  hidesWithScreen?: boolean
  children?: ReactNode
}

/** Time in ms in which an overlay slides in. Presses during this time were aimed at the view below. */
const slideInMs = 500

/**
 * Base of all components that cover a screen. Fills the window and blocks all presses on the views below. Its children
 * provide layout and dimming.
 */
export function Overlay(props: OverlayProps) {
  const {
    layer,
    label,
    role = 'dialog',
    onRequestClose,
    leaving = false,
    hidesWithScreen = false,
    children,
  } = props
  const view = useRef<ViewInstance>(null)
  const screenFocused = useScreenFocus()
  const hidden = hidesWithScreen && !screenFocused
  const active = !hidden && !leaving
  const isClosable = Boolean(onRequestClose)
  const [order] = useState(nextOrder)
  const [opener] = useState(findFocusedControl)
  const covered = useIsCovered(order)
  const requestClose = useEffectEvent(() => onRequestClose?.())

  useEffect(() => {
    if (!active) return
    // Moves the focus first: `addOverlay` makes the view below inert, which would remove the focus.
    const restoreFocus = view.current ? moveFocusInto(view.current, opener) : undefined
    const remove = addOverlay({ layer, order, requestClose: isClosable ? () => requestClose() : undefined })
    return () => {
      remove()
      restoreFocus?.()
    }
  }, [active, layer, order, opener, isClosable])

  useEffect(
    () => (leaving && isClosable ? addOverlay({ layer, order, isLeaving: true }) : undefined),
    [leaving, layer, order, isClosable],
  )

  const [hasArrived, setHasArrived] = useState(false)
  useEffect(() => {
    const timer = setTimeout(() => setHasArrived(true), slideInMs)
    return () => clearTimeout(timer)
  }, [])

  const closingSince = useRef<number>(undefined)
  useEffect(() => {
    closingSince.current = leaving ? Date.now() : undefined
  }, [leaving])
  useEffect(
    () => () => {
      const remaining = timeLeft(doubleTapMs, closingSince.current ?? Date.now())
      if (layer !== 'loading' && remaining) blockPresses(remaining)
    },
    [layer],
  )

  return (
    <Portal hostName={layer}>
      <View
        ref={view}
        role={role}
        aria-label={label}
        aria-modal
        tabIndex={-1}
        onAccessibilityEscape={onRequestClose}
        style={[styles.full, hidden && styles.hidden]}
        {...inertProps(covered)}
      >
        <KeyboardAvoidingView behavior="padding" style={styles.content} {...inertProps(leaving)}>
          <InOverlayContext value={true}>{children}</InOverlayContext>
        </KeyboardAvoidingView>
        {leaving || !hasArrived ? <View style={styles.shield} collapsable={false} /> : null}
      </View>
    </Portal>
  )
}

const styles = StyleSheet.create({
  // The host lets presses through, so the overlay has to catch them. `flex: 1` has no effect in a host.
  full: {
    position: 'absolute',
    top: 0,
    right: 0,
    bottom: 0,
    left: 0,
    pointerEvents: 'auto',
    outlineStyle: 'solid',
    outlineWidth: 0,
  },
  shield: { position: 'absolute', top: 0, right: 0, bottom: 0, left: 0 },
  hidden: { display: 'none' },
  content: { flex: 1 },
})
