import { useEffect, useState } from 'react'
import { Animated, Easing, Platform } from 'react-native'

/**
 * Animates opening and closing: `progress` runs from 0 to 1 and back, and `present` stays `true` until the closing
 * animation has ended.
 */
export function useOpenAnimation(open: boolean, { duration = 300, delay = 0 } = {}) {
  const [progress] = useState(() => new Animated.Value(0))
  const [present, setPresent] = useState(open)
  if (open && !present) setPresent(true)

  useEffect(() => {
    if (!open && !present) return
    const run = Animated.timing(progress, {
      toValue: open ? 1 : 0,
      duration,
      delay: open ? delay : 0,
      easing: Easing.out(Easing.cubic),
      useNativeDriver: Platform.OS !== 'web',
    })
    run.start(({ finished }) => {
      if (finished && !open) setPresent(false)
    })
    return () => run.stop()
  }, [open, present, duration, delay, progress])

  return { present, progress }
}
