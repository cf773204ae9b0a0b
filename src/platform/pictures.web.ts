import type { RefObject } from 'react'
import type { View } from 'react-native'

import type { LocalFileInfo, PickedPicture, PickOptions } from './pictureTypes'

/** Older phones' browsers draw nothing larger. */
const largestSide = 4096

/**
 * A picture drawn anew, as the data address of a JPEG: without the place where it was taken, and surely a picture.
 * Rejects for every other file.
 */
async function redraw(file: File, quality = 0.9): Promise<string> {
  // Older browsers turn a photo the way it was held as an element only, not as a bitmap.
  const picture = new Image()
  picture.src = URL.createObjectURL(file)
  await picture.decode().finally(() => URL.revokeObjectURL(picture.src))
  if (!picture.width) throw new Error('The picture has no size')
  const scale = Math.min(1, largestSide / Math.max(picture.width, picture.height))
  const canvas = document.createElement('canvas')
  canvas.width = Math.round(picture.width * scale)
  canvas.height = Math.round(picture.height * scale)
  const context = canvas.getContext('2d')!
  // What is transparent would turn black.
  context.fillStyle = '#fff'
  context.fillRect(0, 0, canvas.width, canvas.height)
  context.drawImage(picture, 0, 0, canvas.width, canvas.height)
  return canvas.toDataURL('image/jpeg', quality)
}

const sizeOf = (base64: string) => Math.floor((base64.length * 3) / 4)

/**
 * Opens the browser's file dialog; phones offer album and camera in it, or open the camera at once where that is asked
 * for. Nothing when none is chosen.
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
        const uri = await redraw(file, quality)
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

/** Browsers keep the page while the camera is open. */
export const takeLostPicture: (askedBy: string) => Promise<PickedPicture | null> = async () => null

export const requestPermission: (
  ...question: unknown[]
) => Promise<'granted' | 'denied' | 'blocked'> = async () => 'granted'

const isStencil = ({ style }: HTMLElement) => style.webkitMaskImage.startsWith('url')
const stencilsIn = (element: HTMLElement) =>
  Array.from(element.querySelectorAll<HTMLElement>('div')).filter(isStencil)

/** A coloured stencil as a plain picture. */
async function paint(stencil: HTMLElement, scale: number): Promise<string> {
  const shape = new Image()
  shape.src = stencil.style.webkitMaskImage.slice(4, -1).replace(/^["']|["']$/g, '')
  await shape.decode()
  const canvas = document.createElement('canvas')
  canvas.width = stencil.clientWidth * scale
  canvas.height = stencil.clientHeight * scale
  const context = canvas.getContext('2d')!
  const fit = Math.min(canvas.width / shape.width, canvas.height / shape.height)
  const [width, height] = [shape.width * fit, shape.height * fit]
  context.drawImage(shape, (canvas.width - width) / 2, (canvas.height - height) / 2, width, height)
  context.globalCompositeOperation = 'source-in'
  context.fillStyle = stencil.style.backgroundColor
  context.fillRect(0, 0, canvas.width, canvas.height)
  return canvas.toDataURL()
}

/** The data address of a picture of what an element shows. */
export async function captureView(view: RefObject<View | null>): Promise<string> {
  const element = view.current as unknown as HTMLElement
  const { default: html2canvas } = await import('html2canvas')
  const scale = Math.max(2, window.devicePixelRatio)
  // The capture knows no masks: tinted pictures would come out as blocks of colour.
  const painted = await Promise.all(
    stencilsIn(element).map((stencil) => paint(stencil, scale).catch(() => '')),
  )
  const canvas = await html2canvas(element, {
    useCORS: true,
    backgroundColor: null,
    scale,
    logging: false,
    onclone: (_, clone) =>
      stencilsIn(clone).forEach(({ style }, index) => {
        style.webkitMask = 'none'
        style.background = `url(${painted[index]}) center / 100% 100% no-repeat`
      }),
  })
  return canvas.toDataURL('image/png')
}

/** Pages have no album: the picture is downloaded. */
export async function saveToAlbum(address: string, name: string) {
  const link = document.createElement('a')
  link.href = address
  link.download = name
  document.body.append(link)
  link.click()
  link.remove()
}

// Pages see no files of the device.
export const getFileInfo = async (): Promise<LocalFileInfo | null> => null
export const copyFileToAppDir = async (): Promise<string | null> => null
