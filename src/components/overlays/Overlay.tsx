import { useEffect, useEffectEvent, useRef, useState, type ReactNode } from 'react'
import { KeyboardAvoidingView, StyleSheet, View, type Role } from 'react-native'
import { Portal } from 'react-native-teleport'

import { timeLeft } from '@/base/timeLeft'

import { useScreenFocus } from '../useScreenFocus'
import { InOverlayContext } from './InOverlayContext'
import { addOverlay, doubleTapMs, blockPresses, nextTurn, useIsCovered, type Layer } from './overlayStack'
import { moveFocusInto, inertProps } from './focusScope'

export interface OverlayProps {
  /** Its host at the root; what opens later lies above within one host. */
  layer: Layer
  /** What a screen reader says on entering. */
  label?: string
  role?: Role
  /** Android's back button, Escape and the screen readers' own gesture. Without it they act on what lies below. */
  onRequestClose?: () => void
  /** On its way out: it takes presses until it has gone, and does nothing with them. */
  leaving?: boolean
  /** Goes out of sight, as it stands, while another screen is on top of its own. */
  hidesWithScreen?: boolean
  children?: ReactNode
}

/** An overlay slides in within this time and is seen; a press before that was aimed at what lay there. */
const arrival = 500

/**
 * Everything that covers a screen. It fills the window, above whatever opened before it, for as long as it is
 * drawn. The view takes all presses; layout and dimming are its children's affair.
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
  const view = useRef<View>(null)
  const screenFocused = useScreenFocus()
  const hidden = hidesWithScreen && !screenFocused
  const active = !hidden && !leaving
  const listens = Boolean(onRequestClose)
  const [turn] = useState(nextTurn)
  const covered = useIsCovered(turn)
  const requestClose = useEffectEvent(() => onRequestClose?.())

  useEffect(() => {
    if (!active) return
    // First the focus: what gets covered loses it.
    const leave = view.current ? moveFocusInto(view.current) : undefined
    const remove = addOverlay({ layer, turn, requestClose: listens ? () => requestClose() : undefined })
    return () => {
      remove()
      leave?.()
    }
  }, [active, layer, turn, listens])

  useEffect(
    () => (leaving && listens ? addOverlay({ layer, turn, isLeaving: true }) : undefined),
    [leaving, layer, turn, listens],
  )

  const [arrived, setArrived] = useState(false)
  useEffect(() => {
    const timer = setTimeout(() => setArrived(true), arrival)
    return () => clearTimeout(timer)
  }, [])

  const leftAt = useRef<number>(undefined)
  useEffect(() => {
    leftAt.current = leaving ? Date.now() : undefined
  }, [leaving])
  useEffect(
    () => () => {
      const rest = timeLeft(doubleTapMs, leftAt.current ?? Date.now())
      if (layer !== 'loading' && rest) blockPresses(rest)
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
        {leaving || !arrived ? <View style={styles.shield} collapsable={false} /> : null}
      </View>
    </Portal>
  )
}

const styles = StyleSheet.create({
  // The hosts let presses through, so each overlay takes its own. Filled by its edges: a flex size has no
  // parent to grow in here.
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
