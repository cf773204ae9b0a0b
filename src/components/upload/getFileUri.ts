import { Platform, type Permission } from 'react-native'

import { $t } from '@/i18n/language'
import { requestPermission, pickPicture } from '@/platform/pictures'
import type { PickedPicture } from '@/platform/pictureTypes'
import { showActionSheet, showAlert } from '@/utils/messages'

import { requestCameraAccess } from './requestCameraAccess'

export type PickedFile = Omit<PickedPicture, 'base64'>

async function pickFile(
  source: 'camera' | 'gallery',
  permission: Permission | undefined,
  errorLabel: string,
): Promise<PickedFile | null> {
  try {
    const explanation = {
      title: $t(`native.${source}Permission.title`),
      message: $t(`native.${source}Permission.message`),
      buttonNeutral: $t('native.buttonNeutral'),
      buttonNegative: $t('native.buttonNegative'),
      buttonPositive: $t('native.buttonPositive'),
    }
    const access = permission ? await requestPermission(permission, explanation) : 'granted'
    // If the camera is blocked, `requestCameraAccess` leads the member to the settings.
    if (access === 'denied' || (access === 'blocked' && source !== 'camera')) return null
    if (source === 'camera' && !(await requestCameraAccess())) return null
    return await pickPicture({ source, largestSide: 1920 })
  } catch (error) {
    console.log(errorLabel, error)
    showAlert($t('common.tip'), $t(`native.${source}.failed`))
    return null
  }
}

export const getCameraFileUri = () => pickFile('camera', 'android.permission.CAMERA', '拍照获取URI失败:')

/** From Android 13 (API level 33) on, the image picker needs no permission, and requesting one would fail. */
export const getGalleryFileUri = () =>
  pickFile(
    'gallery',
    Number(Platform.Version) < 33 ? 'android.permission.READ_EXTERNAL_STORAGE' : undefined,
    '相册选择获取URI失败:',
  )

/** Picks a photo and returns it as a local file. Rejects if the member cancels the choice between camera and album. */
export async function getFileUri(source = 'auto'): Promise<PickedFile | null> {
  if (Platform.OS === 'web') {
    showAlert($t('common.tip'), $t('native.webNotSupported'))
    return null
  }
  if (source === 'camera') return getCameraFileUri()
  if (source === 'gallery') return getGalleryFileUri()
  if (source !== 'auto') return null
  return new Promise((resolve, reject) =>
    showActionSheet({
      itemList: [$t('text.camera'), $t('text.album')],
      success: ({ tapIndex }) => resolve(tapIndex === 0 ? getCameraFileUri() : getGalleryFileUri()),
      cancel: () => reject(new Error($t('native.userCancelSelect'))),
    }),
  )
}
