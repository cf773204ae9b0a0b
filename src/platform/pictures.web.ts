import type { RefObject } from 'react'
import type { ViewInstance } from 'react-native'

import type { LocalFileInfo, PickedPicture, PickOptions } from './pictureTypes'

/** Maximum canvas size in pixels on older phones. */
const maxSide = 4096

/**
 * Converts an image to the data URL of a JPEG, without metadata such as its location. Rejects files that aren't images.
 */
async function toJpeg(file: File, quality = 0.9): Promise<string> {
  // Older browsers apply a photo's rotation only in image elements, not in bitmaps.
  const picture = new Image()
  picture.src = URL.createObjectURL(file)
  await picture.decode().finally(() => URL.revokeObjectURL(picture.src))
  if (!picture.width) throw new Error('The picture has no size')
  const scale = Math.min(1, maxSide / Math.max(picture.width, picture.height))
  const canvas = document.createElement('canvas')
  canvas.width = Math.round(picture.width * scale)
  canvas.height = Math.round(picture.height * scale)
  const context = canvas.getContext('2d')!
  // Transparent areas would turn black in a JPEG.
  context.fillStyle = '#fff'
  context.fillRect(0, 0, canvas.width, canvas.height)
  context.drawImage(picture, 0, 0, canvas.width, canvas.height)
  return canvas.toDataURL('image/jpeg', quality)
}

const sizeOf = (base64: string) => Math.floor((base64.length * 3) / 4)

/**
 * Opens the browser's file dialog, or the camera on phones if `source` is "camera". Resolves to `null` if the member
 * cancels.
 */
export function pickPicture({ quality, source }: PickOptions = {}): Promise<PickedPicture | null> {
  const input = document.createElement('input')
  input.type = 'file'
  input.accept = 'image/*'
  if (source === 'camera') input.setAttribute('capture', 'environment')
  input.style.display = 'none'
  return new Promise((resolve, reject) => {
    const settle = async () => {
      const file = input.files?.[0]
      input.remove()
      if (!file) return resolve(null)
      try {
        const uri = await toJpeg(file, quality)
        const [, base64] = uri.split(',')
        resolve({ uri, base64, fileName: file.name, fileSize: sizeOf(base64), mimeType: 'image/jpeg' })
      } catch (error) {
        reject(error)
      }
    }
    input.addEventListener('change', settle)
    input.addEventListener('cancel', settle)
    document.body.append(input)
    input.click()
  })
}

/** Web: the app keeps running while the camera is open, so no photo gets lost. */
export const takeLostPicture: (callerId: string) => Promise<PickedPicture | null> = async () => null

// Web: browsers ask for permissions themselves.
type RequestPermission = (...args: unknown[]) => Promise<'granted' | 'denied' | 'blocked'>
export const requestPermission: RequestPermission = async () => 'granted'
export const requestCameraPermission: RequestPermission = async () => 'granted'
export const isAlbumBlocked = async () => false

const isTintedIcon = ({ style }: HTMLElement) => style.webkitMaskImage.startsWith('url')
const findTintedIcons = (element: HTMLElement) =>
  Array.from(element.querySelectorAll<HTMLElement>('div')).filter(isTintedIcon)

/** Draws a tinted icon as a plain image. The app tints icons by a CSS mask. */
async function drawTintedIcon(icon: HTMLElement, scale: number): Promise<string> {
  const image = new Image()
  image.src = icon.style.webkitMaskImage.slice(4, -1).replace(/^["']|["']$/g, '')
  await image.decode()
  const canvas = document.createElement('canvas')
  canvas.width = icon.clientWidth * scale
  canvas.height = icon.clientHeight * scale
  const context = canvas.getContext('2d')!
  const fit = Math.min(canvas.width / image.width, canvas.height / image.height)
  const [width, height] = [image.width * fit, image.height * fit]
  context.drawImage(image, (canvas.width - width) / 2, (canvas.height - height) / 2, width, height)
  context.globalCompositeOperation = 'source-in'
  context.fillStyle = icon.style.backgroundColor
  context.fillRect(0, 0, canvas.width, canvas.height)
  return canvas.toDataURL()
}

/** Captures an element as the data URL of a PNG. */
export async function captureView(view: RefObject<ViewInstance | null>): Promise<string> {
  const element = view.current as unknown as HTMLElement
  const { default: html2canvas } = await import('html2canvas')
  const scale = Math.max(2, window.devicePixelRatio)
  // html2canvas ignores CSS masks and would draw tinted icons as coloured blocks.
  const icons = await Promise.all(
    findTintedIcons(element).map((icon) => drawTintedIcon(icon, scale).catch(() => '')),
  )
  const canvas = await html2canvas(element, {
    useCORS: true,
    backgroundColor: null,
    scale,
    logging: false,
    onclone: (_, clone) =>
      findTintedIcons(clone).forEach(({ style }, index) => {
        style.webkitMask = 'none'
        style.background = `url(${icons[index]}) center / 100% 100% no-repeat`
      }),
  })
  return canvas.toDataURL('image/png')
}

/** Web: downloads the image, since there is no album. */
export async function saveToAlbum(url: string, name: string) {
  const link = document.createElement('a')
  link.href = url
  link.download = name
  document.body.append(link)
  link.click()
  link.remove()
}

// The web app has no access to the files of the device.
export const getFileInfo = async (): Promise<LocalFileInfo | null> => null
export const copyFileToAppDir = async (): Promise<string | null> => null
