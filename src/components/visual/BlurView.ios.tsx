/*
 * Renders the system's blur, or a plain view with the same style and children if the native module
 * is missing or the caller has turned the blur off.
 */
import { BlurView as SystemBlurView } from 'expo-blur'
import { requireOptionalNativeModule } from 'expo'
import { useEffect, useState } from 'react'
import { AccessibilityInfo, View } from 'react-native'

import type { BlurViewProps } from './blurViewProps'

const available = Boolean(requireOptionalNativeModule('ExpoBlur'))
if (!available) console.warn('The native module ExpoBlur is missing: plain views are shown instead.')

/** Blurs what is below it. */
export function BlurView({
  blurAmount = 10,
  blurType = 'light',
  blurEnabled = true,
  reducedTransparencyFallbackColor,
  style,
  ...props
}: BlurViewProps) {
  // Called before the early return, as hooks must run on every render.
  const opaque = useReducedTransparency()
  if (!available || !blurEnabled) return <View style={style} {...props} />
  // Comes last in the style array, so it replaces the caller's background. `false` adds nothing.
  const background = opaque && { backgroundColor: reducedTransparencyFallbackColor }
  const tint = blurType === 'xlight' ? 'extraLight' : blurType
  return <SystemBlurView intensity={blurAmount} tint={tint} style={[style, background]} {...props} />
}

function useReducedTransparency() {
  const [reduced, setReduced] = useState(false)
  useEffect(() => {
    // The answer arrives later: the first render assumes normal transparency.
    AccessibilityInfo.isReduceTransparencyEnabled().then(setReduced)
    const listener = AccessibilityInfo.addEventListener('reduceTransparencyChanged', setReduced)
    return () => listener.remove()
  }, [])
  return reduced
}
