import { parseRecord } from '@/base/json'
import { localStorage } from '@/base/storage'

export interface Size {
  width: number
  height: number
}
type Sizes = Record<string, Size | undefined>

const key = 'pictureSizes'
const maxSizes = 100

/** Sizes of images by URL, from earlier visits. They reserve the space for images that are loading. */
export const readPictureSizes = (): Sizes => parseRecord<Sizes>(localStorage.getItem(key)) ?? {}

export function storePictureSize(url: string, size: Size) {
  const { [url]: before, ...others } = readPictureSizes()
  if (before?.width === size.width && before.height === size.height) return
  const newest = [...Object.entries(others), [url, size]].slice(-maxSizes)
  localStorage.setItem(key, JSON.stringify(Object.fromEntries(newest)))
}
