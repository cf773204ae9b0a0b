/*
 * Lets members pick and upload images and shows them as larger cards, with a box for adding more
 * that can hold an example picture, an icon or a text. `useUploadItems` owns the list and decides
 * whether another upload is allowed; this component adds its own rule for hiding the box and draws
 * the result. Removing, choosing and replacing images run through the hook, which reports the new
 * list back as URLs.
 */
import { StyleSheet, View, type StyleProp, type ViewStyle } from 'react-native'

import { tpx } from '@/base/scale'
import { loadImage } from '@/config/images'
import { $t } from '@/i18n/language'

import { Picture } from '../Picture'
import { Press } from '../Press'
import { previewImages } from '../preview/previewImages'
import { colors, radius, space, type } from '../style'
import { Txt } from '../Txt'
import { UploadedPicture } from './UploadedPicture'
import { useUploadItems, type UploadItem, type UploadOptions } from './useUploadItems'

export interface UploadCardProps {
  /** URLs of the images to show. An empty list removes all images. */
  initImgList?: string[]
  selectNum?: number
  disabled?: boolean
  /**
   * Width in unscaled units, used for the images as well as for the progress and add boxes.
   */
  width?: number
  height?: number
  /**
   * Name of the image in the box that adds an upload: an example that fills the box, or an icon if `addIconType` is
   * set.
   */
  uploadImg?: string
  /**
   * Only whether this is set matters: it switches the box from example to icon. Which icon appears
   * depends on `uploadImg`, with 'plusIcon' as fallback.
   */
  addIconType?: string
  addLabelText?: string
  /** With 1, the box that adds an upload is hidden while there is an image. Other values have no effect. */
  maxFileNameLength?: number
  /**
   * Receives the URLs of all items after a change, not their keys.
   */
  onImageChange?: (urls: string[]) => void
  onUploading?: UploadOptions['onUploading']
  style?: StyleProp<ViewStyle>
}

/** Upload field with larger images, for receipts and ID cards. */
export function UploadCard({
  initImgList = [],
  selectNum = 1,
  disabled = false,
  width = 110,
  height = 110,
  uploadImg = '',
  addIconType = '',
  addLabelText = '',
  maxFileNameLength,
  onImageChange,
  onUploading,
  style,
}: UploadCardProps) {
  // `uploadImg` also serves as the name of the field. After Android has restarted the app, the
  // name tells the cards of a screen apart, so two cards with the same picture there couldn't be
  // distinguished by it.
  const { items, uploading, canAdd, choose, remove } = useUploadItems({
    initImgList,
    selectNum,
    disabled,
    name: uploadImg,
    clearable: true,
    onChange: (next) => onImageChange?.(next.map(({ url }) => url)),
    onUploading,
  })

  // Opens all images of the card at the one that was pressed. Other types are filtered out first,
  // so the index must be looked up in the filtered list: with a video followed by images A and B,
  // pressing B opens A and B at index 1, not 2.
  const preview = (item: UploadItem) => {
    const pictures = items.filter((other) => other.type === 'image')
    previewImages(
      pictures.map(({ url }) => url),
      pictures.indexOf(item),
    )
  }

  const box = { width: tpx(width), height: tpx(height) }
  // Hides the progress box as well as the add box, so with a limit of 1 a card that has an item
  // never grows a second box.
  const isFull = maxFileNameLength === 1 && items.length > 0
  // True only for a picture without `addIconType`; it then fills the box in place of the dashed
  // frame.
  const example = uploadImg && !addIconType
  return (
    <View style={[styles.row, style]}>
      {items.map((item) => (
        <UploadedPicture
          key={item.id}
          item={item}
          {...box}
          borderRadius={radius.m}
          removeColor="#dc2929"
          onRemove={disabled ? undefined : () => remove(item)}
          onPreview={() => preview(item)}
        />
      ))}
      {uploading && !isFull ? (
        <View role="progressbar" style={[styles.box, box]}>
          <Txt style={styles.label}>上传中...</Txt>
        </View>
      ) : null}
      {canAdd && !isFull ? (
        <Press
          label={addLabelText || `${$t('common.add')} ${$t('text.image')}`}
          onPress={() => choose()}
          style={[styles.box, box, example && styles.example, addLabelText && styles.labelled]}
        >
          {example ? <Picture source={loadImage(uploadImg)} style={styles.examplePicture} /> : null}
          {addIconType ? (
            <Picture
              source={loadImage(uploadImg || 'plusIcon')}
              tint={colors.textFaint}
              fit="contain"
              style={styles.icon}
            />
          ) : null}
          {addLabelText ? <Txt style={styles.label}>{addLabelText}</Txt> : null}
        </Press>
      ) : null}
    </View>
  )
}

/**
 * `example` and `labelled` are listed after `box` where they are used, as they override its border
 * and padding. In the other order, the example would keep its dashed frame.
 */
const styles = StyleSheet.create({
  row: { flexDirection: 'row', flexWrap: 'wrap', gap: 8 },
  box: {
    alignItems: 'center',
    justifyContent: 'center',
    gap: space.xs,
    padding: space.xs,
    borderWidth: 1,
    borderStyle: 'dashed',
    borderColor: colors.placeholder,
    borderRadius: radius.m,
  },
  labelled: { paddingTop: space.xs + 5 },
  example: { borderWidth: 0, padding: 0 },
  examplePicture: { width: '100%', flex: 1, borderRadius: radius.m },
  icon: { width: tpx(30), height: tpx(30) },
  label: { ...type.caption, color: colors.textFaint, textAlign: 'center' },
})
