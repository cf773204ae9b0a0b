import { NavigationRouteContext } from '@react-navigation/native'
import { useContext, useEffect, useEffectEvent, useRef, useState } from 'react'
import { Platform } from 'react-native'

import { $t } from '@/i18n/language'
import { pickPicture, takeLostPicture } from '@/platform/pictures'
import type { PickedPicture, PickOptions } from '@/platform/pictureTypes'
import { isOutcomeUnknown } from '@/services/response'
import { showAlert } from '@/utils/messages'

import { useOnValueChange } from '../useOnValueChange'
import { createFileFromBase64 } from './createFileFromBase64'
import { fileUrlTogGetFileName, uploadImg } from './uploadImg'

export interface UploadItem {
  id: string
  url: string
  /** File name in the storage. */
  key: string
  type: 'image' | 'video'
}

type Alert = [title: string, message: string]

export interface UploadOptions {
  /** URLs of the images to show at first, and again when this list changes. */
  initImgList: string[]
  selectNum: number
  disabled: boolean
  /** Distinguishes several upload fields on one screen. */
  name?: string
  /** Whether an empty `initImgList` removes all images. */
  clearable?: boolean
  /** Replaces the default message for a file that is no image or can't be read. */
  pickFailureAlert?: Alert
  /** Called after changes by the member, but not after changes of `initImgList`. */
  onChange: (items: UploadItem[]) => void
  onProgress?: (progress: number) => void
  /** Called when an upload starts or ends: a form that is submitted meanwhile would lose the image. */
  onUploading?: (uploading: boolean) => void
}

const toItem = (id: string | number, url: string): UploadItem => ({
  id: `img_${id}`,
  url,
  key: fileUrlTogGetFileName(url),
  type: url.endsWith('.mp4') ? 'video' : 'image',
})

/** Creates a unique file name. The images of all members are in one folder, so the time alone isn't enough. */
function newFileName(mimeType = '') {
  const tag = Math.random().toString(36).slice(2, 11)
  return `image_${Date.now()}_${tag}${mimeType.startsWith('video/') ? '.mp4' : '.jpg'}`
}

/** State of an upload field: its images, uploads and deletions. */
export function useUploadItems(options: UploadOptions) {
  const { initImgList, selectNum, disabled, clearable } = options
  const [items, setItems] = useState(() => initImgList.map((url, index) => toItem(index, url)))
  const [uploading, setUploading] = useState(false)
  const [progress, setProgress] = useState(0)
  // An upload takes longer than many renders: at its end it needs the latest images and callbacks.
  const latest = useRef({ items, options })
  const timer = useRef<ReturnType<typeof setInterval>>(undefined)
  const screen = useContext(NavigationRouteContext)
  const callerId = JSON.stringify([screen?.name, screen?.params, options.name])

  useEffect(() => {
    latest.current.options = options
  })
  useEffect(() => () => clearInterval(timer.current), [])
  const notifyUploading = useEffectEvent(() => options.onUploading?.(uploading))
  useEffect(() => notifyUploading(), [uploading])

  const show = (next: UploadItem[]) => {
    latest.current.items = next
    setItems(next)
  }
  const change = (next: UploadItem[]) => {
    show(next)
    latest.current.options.onChange(next)
  }

  useOnValueChange(initImgList, (list) => {
    if (list.length || clearable) show(list.map((url, index) => toItem(index, url)))
  })

  /** The storage service reports no progress, so the bar moves by time and stops at 90%. */
  const startProgress = () => {
    clearInterval(timer.current)
    setProgress(0)
    let tick = 0
    timer.current = setInterval(() => {
      tick++
      if (tick > 9) return clearInterval(timer.current)
      setProgress(tick / 10)
      latest.current.options.onProgress?.(tick / 10)
    }, 100)
  }

  const upload = ({ uri, mimeType, fileSize }: PickedPicture) => {
    if (latest.current.items.length >= selectNum)
      return showAlert($t('common.tip'), $t('messages.maxSelect', { selectNum }))
    setUploading(true)
    const fail = (error: unknown) => {
      console.warn('上传失败:', String(error))
      setUploading(false)
      showAlert(
        $t('common.tip'),
        $t(isOutcomeUnknown(error) ? 'messages.networkError' : 'messages.uploadFailed'),
      )
    }
    try {
      const name = newFileName(mimeType)
      const file =
        Platform.OS === 'web' ? createFileFromBase64(uri, name) : { uri, name, mimeType, size: fileSize }
      uploadImg(
        file,
        (url) => {
          setUploading(false)
          change([...latest.current.items, toItem(Date.now(), url)])
        },
        fail,
      )
      startProgress()
    } catch (error) {
      fail(error)
    }
  }

  const uploadLostPicture = useEffectEvent(() =>
    takeLostPicture(callerId).then(
      (lost) => lost && upload(lost),
      () => {},
    ),
  )
  useEffect(() => {
    if (!disabled) void uploadLostPicture()
  }, [disabled])

  const choose = async (from: Pick<PickOptions, 'crop' | 'video'> = {}) => {
    if (uploading || disabled) return
    try {
      // Native: with a quality below 1, the picker converts the image to a format that every browser can show.
      const picked = await pickPicture({ quality: 0.9, callerId, ...from })
      if (picked) upload(picked)
    } catch (error) {
      // `pickPicture` doesn't throw if the member cancels, so this is a real error.
      console.warn('The selected file cannot be used:', String(error))
      showAlert(...(options.pickFailureAlert ?? [$t('common.tip'), $t('messages.uploadFailed')]))
    }
  }

  return {
    items,
    uploading,
    progress,
    canAdd: !uploading && !disabled && items.length < selectNum,
    choose,
    remove: (item: UploadItem) => change(latest.current.items.filter((other) => other !== item)),
  }
}
