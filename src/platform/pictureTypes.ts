/** An image that the member has selected. On the web `uri` is a data URL. */
export interface PickedPicture {
  uri: string
  /** Content of the image in Base64, without the prefix of a data URL. */
  base64?: string
  fileName?: string
  fileSize?: number
  mimeType?: string
  width?: number
  height?: number
}

export interface PickOptions {
  source?: 'camera' | 'gallery'
  /** JPEG quality from 0 to 1. */
  quality?: number
  /** Maximum width and height in pixels. Larger images are scaled down. */
  largestSide?: number
  base64?: boolean
  /** Whether videos can be selected, too. */
  video?: boolean
  /** Lets the member crop the image to this size first. */
  crop?: { width: number; height: number; circle?: boolean }
  /** Identifies the caller for `takeLostPicture`. */
  callerId?: string
}

export interface LocalFileInfo {
  fileSize: number
  mimeType: string
  exists: boolean
}
