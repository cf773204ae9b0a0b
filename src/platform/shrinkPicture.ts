import { requireOptionalNativeModule } from 'expo'

interface SavedPicture {
  uri: string
  width: number
  height: number
  base64?: string
}
interface Edit {
  resize(size: { width?: number; height?: number }): Edit
  renderAsync(): Promise<{
    saveAsync(options: { compress?: number; base64?: boolean; format: 'jpeg' }): Promise<SavedPicture>
    release(): void
  }>
  release(): void
}
interface ImageManipulator {
  manipulate(uri: string): Edit
}

export interface ShrinkOptions {
  /** Without it the picture keeps its size. */
  largestSide?: number
  quality?: number
  base64?: boolean
}

/**
 * A copy of a picture without the place where it was taken, made smaller where it is too large. Nothing when this
 * build cannot draw pictures.
 */
export async function shrinkPicture(
  { uri, width, height }: { uri: string; width: number; height: number },
  { largestSide, quality: compress, base64 }: ShrinkOptions,
): Promise<SavedPicture | undefined> {
  const manipulator = requireOptionalNativeModule<ImageManipulator>('ExpoImageManipulator')
  if (!manipulator) return
  const edit = manipulator.manipulate(uri)
  if (largestSide && Math.max(width, height) > largestSide) {
    edit.resize(width > height ? { width: largestSide } : { height: largestSide })
  }
  const picture = await edit.renderAsync()
  const saved = await picture.saveAsync({ compress, base64, format: 'jpeg' })
  edit.release()
  picture.release()
  return saved
}
