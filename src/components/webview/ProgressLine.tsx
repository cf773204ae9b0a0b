import { StyleSheet, View } from 'react-native'

import { colors } from '../style'

/** Progress bar at the top of its container while a site loads. */
export function ProgressLine({ share }: { share?: number }) {
  return share === undefined ? null : <View style={[styles.line, { width: `${share * 100}%` }]} />
}

const styles = StyleSheet.create({
  line: { position: 'absolute', top: 0, left: 0, zIndex: 3, height: 2, backgroundColor: colors.accent },
})
