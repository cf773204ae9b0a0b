import { $emit } from '@/base/events'
import { navigationService } from '@/utils/navigationService'

export interface PreviewedImages {
  images: string[]
  /** Position of the picture that shows first. */
  initialIndex?: number
}

export const PREVIEW_IMAGES_EVENT = 'PREVIEW_IMAGES'

/** Shows pictures over everything, without leaving the screen. */
export const previewImages = (images: string[], initialIndex = 0) =>
  $emit(PREVIEW_IMAGES_EVENT, { images, initialIndex } satisfies PreviewedImages)

/** Shows pictures on a screen of their own. */
export const navigateToPreviewImages = (images: string[], initialIndex = 0) =>
  navigationService.navigate('PreviewImagesScreen', { images, initialIndex })
