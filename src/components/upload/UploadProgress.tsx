/*
 * Shows the share of an upload that is done as a small bar, with the same percentage as text below
 * it. It keeps no state: the caller passes `progress` as a fraction, where 1 is complete.
 */
import { StyleSheet, View, type StyleProp, type ViewStyle } from 'react-native'

import { colors, type } from '../style'
import { Txt } from '../Txt'

/** Progress bar in place of an image that is being uploaded. */
export function UploadProgress({ progress, style }: { progress: number; style?: StyleProp<ViewStyle> }) {
  // 0.256 becomes "26%". `as const` keeps the template type that `width` accepts; a plain string
  // wouldn't compile.
  const percentage = `${Math.round(progress * 100)}%` as const
  return (
    <View role="progressbar" aria-valuetext={percentage} style={[styles.box, style]}>
      <View style={styles.bar}>
        <View style={[styles.filled, { width: percentage }]} />
      </View>
      <Txt style={styles.text}>{percentage}</Txt>
    </View>
  )
}

const styles = StyleSheet.create({
  box: {
    alignItems: 'center',
    justifyContent: 'center',
    gap: 4,
    borderWidth: 1,
    borderStyle: 'dashed',
    borderColor: colors.line,
  },
  bar: { width: 30, height: 4, borderRadius: 2, overflow: 'hidden', backgroundColor: colors.line },
  filled: { height: '100%', borderRadius: 2, backgroundColor: colors.accent },
  text: { ...type.caption, color: colors.textFaint },
})
