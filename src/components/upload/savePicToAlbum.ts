import type { RefObject } from 'react'
import { Platform, type ViewInstance } from 'react-native'

import { $t } from '@/i18n/language'
import { captureView, isAlbumBlocked, requestPermission, saveToAlbum } from '@/platform/pictures'
import { showAlert } from '@/utils/messages'

import { showSettingsAlert } from './showSettingsAlert'

async function requestAlbumPermission() {
  // iOS requests the permission itself when the image is saved, unless the member has denied it before.
  if (Platform.OS === 'ios') return (await isAlbumBlocked()) ? 'blocked' : 'granted'
  // From Android 11 (API level 30) on, apps can add their own images without permission.
  if (Platform.OS !== 'android' || Platform.Version >= 30) return 'granted'
  return requestPermission('android.permission.WRITE_EXTERNAL_STORAGE', {
    title: $t('native.storagePermission.title'),
    message: $t('native.storagePermission.message'),
    buttonNeutral: $t('native.buttonNeutral'),
    buttonNegative: $t('native.buttonNegative'),
    buttonPositive: $t('native.buttonPositive'),
  })
}

/**
 * Returns whether the app may write to the album, and requests the permission if necessary. A member who has blocked it
 * is led to the settings.
 */
export async function checkAndRequestPermission(): Promise<boolean> {
  try {
    const permission = await requestAlbumPermission()
    if (permission === 'blocked')
      showSettingsAlert($t('native.storagePermission.title'), $t('native.storagePermission.deniedMessage'))
    return permission === 'granted'
  } catch (error) {
    console.warn('Requesting the album permission failed:', error)
    return false
  }
}

/** Saves an image file to the album. Rejects on failure. */
export const nativeSavePicToAlbum = (uri: string) => saveToAlbum(uri, `account_info_${Date.now()}.png`)

/**
 * Saves a view as an image: in the album, or on the web as a download. Shows the result to the member. Android only
 * captures views with `collapsable={false}`.
 */
export async function savePicToAlbum(view: RefObject<ViewInstance | null>): Promise<boolean> {
  if (!(await checkAndRequestPermission())) {
    showAlert($t('native.storagePermission.requiredMessage'))
    return false
  }
  if (!view.current) {
    showAlert($t('native.save.notFound'))
    return false
  }
  try {
    await nativeSavePicToAlbum(await captureView(view))
  } catch (error) {
    console.warn('Saving an image failed:', error)
    showAlert($t('native.save.failed'))
    return false
  }
  showAlert($t('native.save.success'))
  return true
}

/** `savePicToAlbum` under the name that tenants' code uses. */
export const allPlatformSavePicToAlbum = savePicToAlbum
