/*
 * Shows a short message that fades in while it slides up, and calls `onClose` when its time is
 * over. It doesn't hide itself: the owner has to set `visible` to false in response.
 */
import { useEffect, useEffectEvent } from 'react'
import { Animated, StyleSheet } from 'react-native'

import { tpx } from '@/base/scale'
import type { ToastType } from '@/utils/pageToast'

import { shadow } from '../style'
import { Txt } from '../Txt'
import { useOpenAnimation } from '../useOpenAnimation'

/**
 * Types without an entry, such as the default `info`, get the translucent black at the `??` below.
 */
const backgrounds: Record<string, string> = { success: '#4CAF50', error: '#F44336', warning: '#FF9800' }

export interface PageToastProps {
  visible: boolean
  text: string
  type?: ToastType
  duration?: number
  /** Called after `duration`. */
  onClose: () => void
}

export function PageToast({ visible, text, type = 'info', duration = 2000, onClose }: PageToastProps) {
  const { progress } = useOpenAnimation(visible)
  // Reads the latest `onClose` when the timer fires, so a new callback on each render doesn't
  // restart the countdown.
  const close = useEffectEvent(onClose)

  // Only `visible` and `duration` restart the timer. The cleanup stops it when the toast is hidden
  // early, so a late `onClose` can't close the next one.
  useEffect(() => {
    if (!visible) return
    const timer = setTimeout(() => close(), duration)
    return () => clearTimeout(timer)
  }, [visible, duration])

  // Tests `visible`, so the toast vanishes without a closing animation.
  if (!visible) return null
  // At a `progress` of 0.25, the toast is 75 points too low and has an opacity of 0.25.
  const translateY = progress.interpolate({ inputRange: [0, 1], outputRange: [100, 0] })
  return (
    <Animated.View
      style={[
        styles.box,
        { backgroundColor: backgrounds[type] ?? 'rgba(0, 0, 0, 0.6)' },
        { opacity: progress, transform: [{ translateY }] },
      ]}
    >
      <Txt style={styles.text}>{text}</Txt>
    </Animated.View>
  )
}

const styles = StyleSheet.create({
  box: {
    minWidth: tpx(100),
    maxWidth: '85%',
    marginBottom: tpx(8),
    paddingVertical: tpx(10),
    paddingHorizontal: tpx(16),
    borderRadius: tpx(5),
    ...shadow.raised,
  },
  text: { color: '#FFFFFF', fontSize: tpx(14), lineHeight: tpx(20), textAlign: 'center' },
})
