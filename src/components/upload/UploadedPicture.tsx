import { StyleSheet, View } from 'react-native'

import { tpx } from '@/base/scale'
import { loadImage } from '@/config/images'
import { $t } from '@/i18n/language'

import { Picture } from '../Picture'
import { Press } from '../Press'
import { colors, type } from '../style'
import { Txt } from '../Txt'
import type { UploadItem } from './useUploadItems'

export interface UploadedPictureProps {
  item: UploadItem
  width: number
  height: number
  borderRadius: number
  removeColor: string
  /** Deletes the image. Without this function there is no delete button. */
  onRemove?: () => void
  onPreview: () => void
}

/** Image or video of an upload field, with its delete button. Only images have a preview. */
export function UploadedPicture({
  item,
  width,
  height,
  borderRadius,
  removeColor,
  onRemove,
  onPreview,
}: UploadedPictureProps) {
  const box = { width, height, borderRadius }
  return (
    <View>
      {item.type === 'video' ? (
        <View style={[styles.video, box]}>
          <Txt style={type.caption}>视频</Txt>
        </View>
      ) : (
        <Press label={$t('text.image')} onPress={onPreview}>
          <Picture source={item.url} style={[styles.picture, box]} />
        </Press>
      )}
      {onRemove ? (
        <Press label={$t('actions.delete')} onPress={onRemove} style={styles.remove}>
          <View style={[styles.circle, { backgroundColor: removeColor }]}>
            <Picture source={loadImage('closeIcon')} tint="#fff" fit="contain" style={styles.cross} />
          </View>
        </Press>
      ) : null}
    </View>
  )
}

const styles = StyleSheet.create({
  picture: { backgroundColor: colors.field },
  video: { alignItems: 'center', justifyContent: 'center', backgroundColor: colors.line },
  // The delete button sticks out of the corner, so that a tap on a small image still opens its preview.
  remove: { position: 'absolute', top: -9, right: -9, padding: 5 },
  circle: { width: 24, height: 24, borderRadius: 12, alignItems: 'center', justifyContent: 'center' },
  cross: { width: tpx(12), height: tpx(12) },
})
