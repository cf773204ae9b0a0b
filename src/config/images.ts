import type { ImageSourcePropType } from 'react-native'

import { imageSources, type ImageName } from './imageSources'

const isKnown = (name: string): name is ImageName => Object.hasOwn(imageSources, name)

/**
 * Returns an image that is part of the app. Names may come from the back end, such as the image key of a payment
 * method.
 */
export function loadImage(name: ImageName | (string & {})): ImageSourcePropType {
  if (isKnown(name)) return imageSources[name]
  console.log('images[imageName]', name)
  return imageSources.safe
}
