/*
 * Lets members pick images, optionally crop them, and upload them, and shows the results as a
 * wrapping row of pictures. `useUploadItems` holds the list, the progress and the decision whether
 * more can be added; this component turns its props into options for that hook and draws what
 * comes back. A press on the add box goes through the crop question, if it applies, and then to
 * `choose`. Changes of the list return to the caller as keys and as URLs.
 */
import { Platform, StyleSheet, View, type StyleProp, type ViewStyle } from 'react-native'

import { tpx } from '@/base/scale'
import { $t } from '@/i18n/language'
import { showActionSheet } from '@/utils/messages'

import { navigateToPreviewImages } from '../preview/previewImages'
import { AddPicture } from './AddPicture'
import { UploadedPicture } from './UploadedPicture'
import { UploadProgress } from './UploadProgress'
import { useUploadItems } from './useUploadItems'

interface Size {
  width: number
  height: number
}

/**
 * Options of the native image cropper. The texts have no effect, as the system brings its own, but callers set them.
 */
export interface CropConfig extends Partial<Size> {
  /**
   * Passed on to `choose` as `circle` with the crop size.
   */
  cropperCircleOverlay?: boolean
  cropperToolbarTitle?: string
  cropperChooseText?: string
  cropperCancelText?: string
}

export interface CosCropUploadProps {
  /** URLs of the images to show at first, and again when this list changes. */
  initImgList?: string[]
  selectNum?: number
  disabled?: boolean
  defaultColor?: string
  onImageChange?: (keys: string[]) => void
  onImageUrlsChange?: (urls: string[]) => void
  onUploadProgress?: (progress: number) => void
  style?: StyleProp<ViewStyle>
  /** Native: whether the member is asked if they want to crop. */
  showCropOptions?: boolean
  cropConfig?: CropConfig
  /**
   * Applies only to uploads without cropping.
   */
  allowVideo?: boolean
  uploadBoxSize?: Size
  imageSize?: Size
  imageSpacing?: number
  borderRadius?: number
}

const isWeb = Platform.OS === 'web'
const small = { width: 50, height: 50 }
/**
 * Callers give sizes in unscaled design units, and the conversion happens here. Values that are
 * already scaled would be converted twice.
 */
const scaled = ({ width, height }: Size) => ({ width: tpx(width), height: tpx(height) })

/** Upload field for images that can be cropped first. */
export function CosCropUpload({
  initImgList = [],
  selectNum = 1,
  disabled = false,
  defaultColor = '#ed7977',
  onImageChange,
  onImageUrlsChange,
  onUploadProgress,
  style,
  showCropOptions = true,
  cropConfig = {},
  allowVideo = false,
  uploadBoxSize = small,
  imageSize = small,
  imageSpacing = 5,
  borderRadius = 10,
}: CosCropUploadProps) {
  const { items, uploading, progress, canAdd, choose, remove } = useUploadItems({
    initImgList,
    selectNum,
    disabled,
    pickFailureAlert: [$t('common.tip'), $t('native.gallery.failed')],
    // Both callbacks receive the whole list, not just the change, and in the same order: the key
    // and the URL at one index belong to the same image.
    onChange: (next) => {
      onImageChange?.(next.map(({ key }) => key))
      onImageUrlsChange?.(next.map(({ url }) => url))
    },
    onProgress: onUploadProgress,
  })

  // A crop size that is only partly set is completed with 200, so `{ width: 300 }` crops to 300 ×
  // 200.
  const { width = 200, height = 200, cropperCircleOverlay: circle } = cropConfig
  // Cropping and video exclude each other: the crop option is sent without `video`, even if
  // `allowVideo` is set.
  const chooseImage = (cropped = false) =>
    choose(cropped ? { crop: { width, height, circle } } : { video: allowVideo })

  // On the web, or if the question is turned off, the picker opens directly and the image isn't
  // cropped.
  const showCropOptionsDialog = () => {
    if (isWeb || !showCropOptions) return chooseImage()
    showActionSheet({
      itemList: [$t('actions.toUpload'), $t('actions.toCropAndUpload')],
      isAndroidAlert: true,
      // The index follows the order of `itemList`: 0 uploads the image as it is, 1 crops it first.
      // Keep both in step when entries are added.
      success: ({ tapIndex }) => chooseImage(tapIndex === 1),
    })
  }

  const corners = { borderRadius: tpx(borderRadius) }
  const box = [scaled(uploadBoxSize), corners]
  return (
    <View style={[styles.row, { gap: tpx(imageSpacing) }, style]}>
      {items.map((item) => (
        <UploadedPicture
          key={item.id}
          item={item}
          {...scaled(imageSize)}
          {...corners}
          removeColor={defaultColor}
          onRemove={disabled ? undefined : () => remove(item)}
          onPreview={() => navigateToPreviewImages([item.url])}
        />
      ))}
      {uploading ? <UploadProgress progress={progress} style={box} /> : null}
      {canAdd ? <AddPicture onPress={showCropOptionsDialog} style={box} /> : null}
    </View>
  )
}

const styles = StyleSheet.create({ row: { flexDirection: 'row', flexWrap: 'wrap' } })
