import { Platform } from 'react-native'

import { $t } from '@/i18n/language'
import { pickPicture } from '@/platform/pictures'
import { showActionSheet, showAlert } from '@/utils/messages'

import { requestCameraAccess } from './requestCameraAccess'

export interface PickedImage {
  /** Content of the image, without the prefix of a data URL. */
  base64: string
  /** URI with which the image can be shown. */
  previewUri: string
}

const isWeb = Platform.OS === 'web'

/** Picks an image and returns it small enough for the body of a request. */
export async function pickNativeImage(source?: string): Promise<PickedImage | null> {
  try {
    if (source === 'camera' && !(await requestCameraAccess())) return null
    const picked = await pickPicture({
      source: source === 'camera' ? 'camera' : 'gallery',
      base64: true,
      quality: 0.5,
      largestSide: 600,
    })
    if (!picked?.base64) return null
    const { base64, uri, mimeType = 'image/jpeg' } = picked
    return { base64, previewUri: uri || `data:${mimeType};base64,${base64}` }
  } catch (error) {
    console.warn('Picking an image failed:', String(error))
    showAlert($t('common.tip'), $t('native.installImagePicker'))
    return null
  }
}

export async function pickWebImage(): Promise<PickedImage | null> {
  if (!isWeb || typeof document === 'undefined') return null
  const picked = await pickPicture({ source: 'camera' })
  return picked && { base64: picked.base64 ?? '', previewUri: picked.uri }
}

/**
 * Web: opens the file dialog, or the camera on phones. Native: opens the camera if `source` is "camera", otherwise the
 * album.
 */
export const pickImage = (source = 'auto') => (isWeb ? pickWebImage() : pickNativeImage(source))

/**
 * Like `pickImage`, but native apps let the member choose between camera and album, and reject if they cancel this
 * choice. Returns `null` if the member returns without an image.
 */
export function pickImageAllPlatform(): Promise<PickedImage | null> {
  if (isWeb) return pickWebImage()
  return new Promise((resolve, reject) =>
    showActionSheet({
      itemList: [$t('text.camera'), $t('text.album')],
      success: ({ tapIndex }) => resolve(pickNativeImage(tapIndex === 0 ? 'camera' : 'gallery')),
      cancel: () => reject(new Error($t('native.userCancel'))),
    }),
  )
}
