/** What the member picked. On the web `uri` is a data address. */
export interface PickedPicture {
  uri: string
  /** Without the header of a data address. */
  base64?: string
  fileName?: string
  fileSize?: number
  mimeType?: string
  width?: number
  height?: number
}

export interface PickOptions {
  source?: 'camera' | 'gallery'
  /** 0 to 1. */
  quality?: number
  /** The longest side in pixels; larger pictures are scaled down. */
  largestSide?: number
  base64?: boolean
  /** Videos are offered as well. */
  video?: boolean
  /** Lets the member cut the picture to this size first. */
  crop?: { width: number; height: number; circle?: boolean }
  /** Who may take the picture later, should the phone end the app meanwhile. */
  askedBy?: string
}

export interface LocalFileInfo {
  fileSize: number
  mimeType: string
  exists: boolean
}
