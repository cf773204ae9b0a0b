import { $emit, type Events } from '@/base/events'
import { navigationService } from '@/utils/navigationService'

export type PreviewedImages = Events['PREVIEW_IMAGES']

export const PREVIEW_IMAGES_EVENT = 'PREVIEW_IMAGES'

/** Shows pictures over everything, without leaving the screen. */
export const previewImages = (images: string[], initialIndex = 0) =>
  $emit(PREVIEW_IMAGES_EVENT, { images, initialIndex })

/** Shows pictures on a screen of their own. */
export const navigateToPreviewImages = (images: string[], initialIndex = 0) =>
  navigationService.navigate('PreviewImagesScreen', { images, initialIndex })
