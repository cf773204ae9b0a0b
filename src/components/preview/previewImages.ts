import { $emit, type Events } from '@/base/events'
import { navigationService } from '@/utils/navigationService'

export type PreviewedImages = Events['PREVIEW_IMAGES']

export const PREVIEW_IMAGES_EVENT = 'PREVIEW_IMAGES'

/** Shows images over the current screen. */
export const previewImages = (images: string[], initialIndex = 0) =>
  $emit(PREVIEW_IMAGES_EVENT, { images, initialIndex })

/** Shows images on a separate screen. */
export const navigateToPreviewImages = (images: string[], initialIndex = 0) =>
  navigationService.navigate('PreviewImagesScreen', { images, initialIndex })
