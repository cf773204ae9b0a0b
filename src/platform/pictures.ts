import { File, Paths } from 'expo-file-system'
import {
  getCameraPermissionsAsync,
  getPendingResultAsync,
  launchCameraAsync,
  launchImageLibraryAsync,
  requestCameraPermissionsAsync,
  UIImagePickerPreferredAssetRepresentationMode,
  type ImagePickerAsset,
  type ImagePickerOptions,
} from 'expo-image-picker'
import { Asset, getPermissionsAsync, requestPermissionsAsync } from 'expo-media-library'
import type { RefObject } from 'react'
import {
  PermissionsAndroid,
  Platform,
  type Permission,
  type Rationale,
  type ViewInstance,
} from 'react-native'
import { captureRef } from 'react-native-view-shot'

import { memberStorage } from '@/base/memberStorage'

import { fileAt } from './fileAt'
import type { LocalFileInfo, PickedPicture, PickOptions } from './pictureTypes'
import { shrinkPicture, type ShrinkOptions } from './shrinkPicture'

const isAndroid = Platform.OS === 'android'
const callerKey = 'pictureAskedBy'

/** Requests access to the camera. Returns "blocked" if the member had denied it for good before this request. */
export async function requestCameraPermission(): Promise<'granted' | 'denied' | 'blocked'> {
  const { canAskAgain } = await getCameraPermissionsAsync()
  // Android: once access "only this time" has ended, the system asks again although `canAskAgain` is `false`.
  const { granted } = await requestCameraPermissionsAsync()
  if (granted) return 'granted'
  return canAskAgain ? 'denied' : 'blocked'
}

/** Opens the album, or the camera after `requestCameraPermission`. Resolves to `null` if the member cancels. */
export async function pickPicture(options: PickOptions): Promise<PickedPicture | null> {
  const { source = 'gallery', quality = 1, largestSide, base64 = false, video, crop, callerId = '' } = options
  const settings: ImagePickerOptions = {
    mediaTypes: video ? ['images', 'videos'] : 'images',
    quality,
    base64,
    allowsEditing: Boolean(crop),
    aspect: crop && [crop.width, crop.height],
    shape: crop?.circle ? 'oval' : 'rectangle',
    // iOS: converts HEIC photos, which browsers can't show.
    preferredAssetRepresentationMode: UIImagePickerPreferredAssetRepresentationMode.Compatible,
  }
  if (isAndroid) memberStorage.setItem(callerKey, callerId)
  const { assets } = await (source === 'camera'
    ? launchCameraAsync(settings)
    : launchImageLibraryAsync(settings))
  const maxSide = crop ? Math.max(crop.width, crop.height) : largestSide
  return assets?.[0] ? toPickedPicture(assets[0], { largestSide: maxSide, quality, base64 }) : null
}

/**
 * Returns a photo that was taken while Android had ended the app, if the same caller requested the photo. Android may
 * do that while the camera is open.
 */
export async function takeLostPicture(callerId: string): Promise<PickedPicture | null> {
  if (!isAndroid || memberStorage.getItem(callerKey) !== callerId) return null
  const result = await getPendingResultAsync()
  const asset = result && 'assets' in result ? result.assets?.[0] : undefined
  return asset ? toPickedPicture(asset, { quality: 0.9 }) : null
}

async function toPickedPicture(asset: ImagePickerAsset, options: ShrinkOptions): Promise<PickedPicture> {
  const copy = asset.type !== 'video' && (await shrinkPicture(asset, options))
  return {
    uri: asset.uri,
    base64: asset.base64 ?? undefined,
    fileName: asset.fileName ?? undefined,
    fileSize: asset.fileSize,
    mimeType: asset.mimeType,
    width: asset.width,
    height: asset.height,
    ...(copy && { ...copy, fileSize: new File(copy.uri).size }),
  }
}

/** Android: requests a permission, with an explanation. iOS shows its own request when the permission is needed. */
export async function requestPermission(
  permission: Permission,
  explanation: Rationale,
): Promise<'granted' | 'denied' | 'blocked'> {
  if (!isAndroid || (await PermissionsAndroid.check(permission))) return 'granted'
  const result = await PermissionsAndroid.request(permission, explanation)
  if (result === PermissionsAndroid.RESULTS.NEVER_ASK_AGAIN) return 'blocked'
  return result === PermissionsAndroid.RESULTS.GRANTED ? 'granted' : 'denied'
}

/** Captures a view as a PNG file and returns its URI. */
export const captureView = (view: RefObject<ViewInstance | null>): Promise<string> =>
  captureRef(view, { format: 'png', quality: 1 })

/** iOS: whether the member has denied access to the album. The system doesn't ask them again. */
export const isAlbumBlocked = async () => !(await getPermissionsAsync(true)).canAskAgain

/** Saves an image file to the album under `name`, and deletes the original file. */
export async function saveToAlbum(uri: string, name: string) {
  if (Platform.OS === 'ios') await requestPermissionsAsync(true)
  const file = fileAt(uri)
  file.rename(name)
  await Asset.create(file.uri)
  file.delete()
}

const contentTypes: Record<string, string> = {
  jpg: 'image/jpeg',
  jpeg: 'image/jpeg',
  png: 'image/png',
  gif: 'image/gif',
  webp: 'image/webp',
  bmp: 'image/bmp',
  tiff: 'image/tiff',
  pdf: 'application/pdf',
  doc: 'application/msword',
  docx: 'application/vnd.openxmlformats-officedocument.wordprocessingml.document',
  xls: 'application/vnd.ms-excel',
  xlsx: 'application/vnd.openxmlformats-officedocument.spreadsheetml.sheet',
  txt: 'text/plain',
}

export async function getFileInfo(path: string): Promise<LocalFileInfo | null> {
  try {
    const file = fileAt(path)
    if (!file.exists) return { fileSize: 0, mimeType: 'unknown', exists: false }
    const extension = path.slice(path.lastIndexOf('.') + 1).toLowerCase()
    return {
      fileSize: file.size,
      mimeType: contentTypes[extension] ?? 'application/octet-stream',
      exists: true,
    }
  } catch (error) {
    console.log('获取文件信息失败:', error)
    return null
  }
}

/** Copies a file to the app's own documents. Returns the path of the copy. */
export async function copyFileToAppDir(source: string, name?: string): Promise<string | null> {
  try {
    const defaultName = `file_${Date.now()}_${Math.random().toString(36).slice(2, 11)}`
    const copy = new File(Paths.document, name || defaultName)
    await fileAt(source).copy(copy)
    return copy.uri.replace('file://', '')
  } catch (error) {
    console.log('复制文件失败:', error)
    return null
  }
}
