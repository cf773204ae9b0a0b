/*
 * Lets members pick and upload images and shows them as small squares in one line that scrolls
 * sideways. The list, the progress and the limit come from `useUploadItems`; this component passes
 * its props to that hook and draws the pictures, then a progress box during an upload, then the
 * add box. After a change, the caller receives the keys and the URLs of the whole list.
 */
import { ScrollView, StyleSheet, View, type StyleProp, type ViewStyle } from 'react-native'

import { tpx } from '@/base/scale'

import { previewImages } from '../preview/previewImages'
import { radius, space } from '../style'
import { AddPicture } from './AddPicture'
import { UploadedPicture } from './UploadedPicture'
import { UploadProgress } from './UploadProgress'
import { useUploadItems, type UploadOptions } from './useUploadItems'

export interface CosUploadProps {
  /** URLs of the images to show at first, and again when this list changes. */
  initImgList?: string[]
  selectNum?: number
  disabled?: boolean
  /**
   * Colour of the button that removes an image, not of the field itself.
   */
  defaultColor?: string
  onImageChange?: (keys: string[]) => void
  onImageUrlsChange?: (urls: string[]) => void
  onUploadProgress?: (progress: number) => void
  onUploading?: UploadOptions['onUploading']
  style?: StyleProp<ViewStyle>
}

/** Upload field with small images in a row that scrolls horizontally. */
export function CosUpload({
  initImgList = [],
  selectNum = 1,
  disabled = false,
  defaultColor = '#ed7977',
  onImageChange,
  onImageUrlsChange,
  onUploadProgress,
  onUploading,
  style,
}: CosUploadProps) {
  const { items, uploading, progress, canAdd, choose, remove } = useUploadItems({
    initImgList,
    selectNum,
    disabled,
    // Keys and URLs are sent in the same order, so equal indexes refer to the same image.
    onChange: (next) => {
      onImageChange?.(next.map(({ key }) => key))
      onImageUrlsChange?.(next.map(({ url }) => url))
    },
    onProgress: onUploadProgress,
    onUploading,
  })

  // A disabled field passes no `onRemove`, while its images can still be previewed, each on its
  // own.
  return (
    <View style={style}>
      <ScrollView horizontal showsHorizontalScrollIndicator={false} contentContainerStyle={styles.row}>
        {items.map((item) => (
          <UploadedPicture
            key={item.id}
            item={item}
            {...box}
            removeColor={defaultColor}
            onRemove={disabled ? undefined : () => remove(item)}
            onPreview={() => previewImages([item.url])}
          />
        ))}
        {uploading ? <UploadProgress progress={progress} style={box} /> : null}
        {canAdd ? <AddPicture onPress={() => choose()} style={box} /> : null}
      </ScrollView>
    </View>
  )
}

/**
 * Shared by the pictures, the progress box and the add box so that they line up. It may stand
 * below the component because it is read only during rendering, when the module has finished
 * loading.
 */
const box = { width: tpx(50), height: tpx(50), borderRadius: radius.m }

const styles = StyleSheet.create({
  // Space for the delete buttons, which stick out of their images.
  row: { gap: space.s, paddingTop: 10, paddingRight: 10 },
})
