import type { RefObject } from 'react'
import type { View } from 'react-native'

import type { LocalFileInfo, PickedPicture } from './pictureTypes'

const readAsAddress = (file: Blob): Promise<string> =>
  new Promise((resolve, reject) => {
    const reader = new FileReader()
    reader.onload = () => resolve(reader.result as string)
    reader.onerror = () => reject(reader.error)
    reader.readAsDataURL(file)
  })

/** Opens the browser's file dialog; phones offer their camera in it. Nothing when none is chosen. */
export function pickPicture(): Promise<PickedPicture | null> {
  const input = document.createElement('input')
  input.type = 'file'
  input.accept = 'image/*'
  input.setAttribute('capture', 'environment')
  input.style.display = 'none'
  return new Promise((resolve) => {
    const settle = async () => {
      const file = input.files?.[0]
      const uri = file && (await readAsAddress(file).catch(() => undefined))
      input.remove()
      resolve(
        uri
          ? { uri, base64: uri.split(',')[1], fileName: file.name, fileSize: file.size, mimeType: file.type }
          : null,
      )
    }
    input.addEventListener('change', settle)
    input.addEventListener('cancel', settle)
    document.body.append(input)
    input.click()
  })
}

export const askPermission = async (): Promise<'granted' | 'denied' | 'blocked'> => 'granted'

const isStencil = ({ style }: HTMLElement) => style.maskImage.startsWith('url')
const stencilsIn = (element: HTMLElement) =>
  Array.from(element.querySelectorAll<HTMLElement>('div')).filter(isStencil)

/** A coloured stencil as a plain picture. */
async function paint(stencil: HTMLElement, scale: number): Promise<string> {
  const shape = new Image()
  shape.src = stencil.style.maskImage.slice(4, -1).replace(/^["']|["']$/g, '')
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
        style.mask = 'none'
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
