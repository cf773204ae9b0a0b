import type { ImageSourcePropType } from 'react-native'

import { imageSources, type ImageName } from './imageSources'

const isKnown = (name: string): name is ImageName => Object.hasOwn(imageSources, name)

/**
 * Returns an image of the app by its name, or a shield if there is no such image. The back end sends some names, for
 * instance for payment methods.
 */
export function loadImage(name: ImageName | (string & {})): ImageSourcePropType {
  if (isKnown(name)) return imageSources[name]
  console.log('images[imageName]', name)
  return imageSources.safe
}
