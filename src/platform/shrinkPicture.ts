import { requireOptionalNativeModule } from 'expo'
import { File } from 'expo-file-system'
// Import only types here: older builds run this code, too, but lack the native module.
import type { ImageManipulator, ImageResult, SaveFormat } from 'expo-image-manipulator'

export interface ShrinkOptions {
  /** Maximum width and height in pixels. Without a limit, the image keeps its size. */
  largestSide?: number
  quality?: number
  base64?: boolean
}

interface Picture {
  uri: string
  width: number
  height: number
  mimeType?: string
}

/** PNG colour types without transparency: greyscale and RGB. */
const opaqueColourTypes = [0, 2]

function mayBeTransparent({ uri, mimeType }: Picture): boolean {
  if (mimeType !== 'image/png') return false
  const file = new File(uri).open()
  try {
    return !opaqueColourTypes.includes(file.readBytesSync(26)[25])
  } finally {
    file.close()
  }
}

/**
 * Copies an image without its metadata, such as the location, and scales down large images. Returns `undefined` if the
 * build lacks the native module.
 */
export async function shrinkPicture(
  picture: Picture,
  { largestSide, quality: compress, base64 }: ShrinkOptions,
): Promise<(ImageResult & { mimeType: string }) | undefined> {
  const manipulator = requireOptionalNativeModule<typeof ImageManipulator>('ExpoImageManipulator')
  if (!manipulator) return
  const { uri, width, height } = picture
  const edit = manipulator.manipulate(uri)
  if (largestSide && Math.max(width, height) > largestSide) {
    edit.resize(width > height ? { width: largestSide } : { height: largestSide })
  }
  const rendered = await edit.renderAsync()
  // Android: transparent areas turn black in a JPEG, which makes dark text unreadable.
  const format = mayBeTransparent(picture) ? 'png' : 'jpeg'
  const saved = await rendered.saveAsync({ compress, base64, format: format as SaveFormat })
  edit.release()
  rendered.release()
  return { ...saved, mimeType: `image/${format}` }
}
