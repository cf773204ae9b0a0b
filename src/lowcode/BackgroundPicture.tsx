import { StyleSheet } from 'react-native'

import { Picture } from '@/components/Picture'

/** Fills its parent, behind the siblings that follow. */
export function BackgroundPicture({ source, resizeMode }: { source?: string; resizeMode?: string }) {
  if (!source) return null
  const fit = resizeMode === 'stretch' ? 'fill' : resizeMode === 'contain' ? 'contain' : 'cover'
  return <Picture source={source} fit={fit} style={StyleSheet.absoluteFill} />
}
