/*
 * Draws a modal alert with an optional title, an optional message and a row of buttons. The dialog
 * keeps its own open state: a press runs the button's handler and starts the closing animation,
 * and the parent hears of it through `onClosed` only when that animation state reports the dialog
 * as gone. The parent is then expected to unmount it. Escape takes the same path as a press on the
 * declining button.
 */
import { useEffect, useEffectEvent, useState } from 'react'
import { Animated, Pressable, ScrollView, StyleSheet, View, type AlertButton } from 'react-native'

import { findDismissButton, type WebAlert } from '@/utils/messages'

import { colors, radius, shadow } from '../style'
import { Txt } from '../Txt'
import { useOpenAnimation } from '../useOpenAnimation'
import { Overlay } from './Overlay'

/** Alert that the app renders itself, where the platform's own can't be used. */
export function AlertDialog({ title, message, buttons, onClosed }: WebAlert & { onClosed: () => void }) {
  // Starts open, as mounting the component is what shows the alert. A parent that unmounts it
  // directly skips both the closing animation and `onClosed`.
  const [open, setOpen] = useState(true)
  const { present, progress } = useOpenAnimation(open)
  // An effect event calls the latest `onClosed` without being a dependency. `GlobalAlert` passes a
  // new function with each render, which would otherwise make the effect run again.
  const notifyClosed = useEffectEvent(onClosed)
  // Waits for `present` rather than `open`: `open` is already false at the press, and unmounting
  // then would cut off the animation.
  useEffect(() => {
    if (!present) notifyClosed()
  }, [present])

  // A missing list and an empty one both give a single OK button, so that the alert can be closed.
  const shownButtons: AlertButton[] = buttons?.length ? buttons : [{ text: 'OK' }]
  // The handler runs before the closing starts, and `onPress` is optional: a button without it
  // just closes the alert.
  const press = ({ onPress }: AlertButton) => {
    onPress?.()
    setOpen(false)
  }
  // Escape presses the button that declines. Without such a button the alert stays open.
  const declineButton = findDismissButton(shownButtons)

  // The box grows while the dim layer fades in, both driven by `progress`: halfway, at 0.5, the
  // scale is 0.9 and the opacity 0.5.
  const scale = progress.interpolate({ inputRange: [0, 1], outputRange: [0.8, 1] })
  return (
    <Overlay
      layer="alert"
      role="alertdialog"
      label={title || message}
      leaving={!open}
      onRequestClose={() => declineButton && press(declineButton)}
    >
      <Animated.View style={[styles.dim, { opacity: progress }]}>
        <Animated.View style={[styles.box, { transform: [{ scale }] }]}>
          {title ? (
            <Txt role="heading" style={styles.title}>
              {title}
            </Txt>
          ) : null}
          {message ? (
            <ScrollView style={styles.body}>
              <Txt style={styles.message}>{message}</Txt>
            </ScrollView>
          ) : null}
          <View style={styles.buttons}>
            {shownButtons.map((button, index) => (
              <AlertChoice key={index} button={button} onPress={() => press(button)} />
            ))}
          </View>
        </Animated.View>
      </Animated.View>
    </Overlay>
  )
}

/**
 * One button of the alert. It holds its own hover state, so hovering renders this button again and
 * not the whole dialog.
 */
function AlertChoice({ button, onPress }: { button: AlertButton; onPress: () => void }) {
  const [hovered, setHovered] = useState(false)
  // Only the style `cancel` gives the grey look. Buttons with the style `destructive` or with none
  // get the orange one.
  const isDecline = button.style === 'cancel'
  const [background, hoverBackground] = isDecline ? ['#ccc', '#bbb'] : ['#ff722c', '#e6651f']
  return (
    <Pressable
      role="button"
      onPress={onPress}
      onHoverIn={() => setHovered(true)}
      onHoverOut={() => setHovered(false)}
      style={[styles.button, { backgroundColor: hovered ? hoverBackground : background }]}
    >
      <Txt style={[styles.buttonText, isDecline && styles.decliningText]}>{button.text}</Txt>
    </Pressable>
  )
}

// Not scaled with `tpx`: like the browser's own alerts, alerts of the app have the same size in every window.
const styles = StyleSheet.create({
  dim: { flex: 1, alignItems: 'center', justifyContent: 'center', backgroundColor: colors.dim },
  box: {
    minWidth: 300,
    maxWidth: '85%',
    maxHeight: '85%',
    padding: 20,
    borderRadius: 8,
    backgroundColor: colors.surface,
    ...shadow.raised,
  },
  title: { fontSize: 18, lineHeight: 26, fontWeight: '700' },
  body: { flexGrow: 0, marginTop: 10 },
  message: { fontSize: 15, lineHeight: 23, color: colors.textSoft },
  buttons: { flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'flex-end', gap: 10, marginTop: 20 },
  button: {
    minWidth: 72,
    minHeight: 44,
    paddingHorizontal: 20,
    justifyContent: 'center',
    borderRadius: radius.pill,
  },
  buttonText: { color: '#fff', fontSize: 15, fontWeight: '600', textAlign: 'center' },
  decliningText: { color: '#333' },
})
