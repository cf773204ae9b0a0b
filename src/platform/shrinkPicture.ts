import { requireOptionalNativeModule } from 'expo'
import { File } from 'expo-file-system'
// Builds from before the module run this code, too: it is looked up, not imported.
import type { ImageManipulator, ImageResult, SaveFormat } from 'expo-image-manipulator'

export interface ShrinkOptions {
  /** Without it the picture keeps its size. */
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

/** The kinds of PNG whose every point is opaque: grey, and plain colours. */
const opaqueKinds = [0, 2]

function mayBeTransparent({ uri, mimeType }: Picture): boolean {
  if (mimeType !== 'image/png') return false
  const file = new File(uri).open()
  try {
    return !opaqueKinds.includes(file.readBytes(26)[25])
  } finally {
    file.close()
  }
}

/**
 * A copy of a picture without the place where it was taken, made smaller where it is too large. Nothing when this
 * build cannot draw pictures.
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
  const drawn = await edit.renderAsync()
  // Android paints what is transparent black in a JPEG: dark words on it could not be read.
  const format = mayBeTransparent(picture) ? 'png' : 'jpeg'
  const saved = await drawn.saveAsync({ compress, base64, format: format as SaveFormat })
  edit.release()
  drawn.release()
  return { ...saved, mimeType: `image/${format}` }
}
