import { $t } from '@/i18n/language'
import { requestCameraPermission } from '@/platform/pictures'

import { showSettingsAlert } from './showSettingsAlert'

/** Requests access to the camera. Members who had denied it before are led to the settings. */
export async function requestCameraAccess(): Promise<boolean> {
  const permission = await requestCameraPermission()
  if (permission === 'blocked')
    showSettingsAlert($t('native.cameraPermission.title'), $t('native.cameraPermission.message'))
  return permission === 'granted'
}
