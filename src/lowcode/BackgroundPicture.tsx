import { StyleSheet } from 'react-native'

import { Picture } from '@/components/Picture'

/** Background image that fills its parent. The siblings that follow are rendered above the image. */
export function BackgroundPicture({ source, resizeMode }: { source?: string; resizeMode?: string }) {
  if (!source) return null
  const fit = resizeMode === 'stretch' ? 'fill' : resizeMode === 'contain' ? 'contain' : 'cover'
  return <Picture source={source} fit={fit} style={StyleSheet.absoluteFill} />
}
