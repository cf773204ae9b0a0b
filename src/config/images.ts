import type { ImageSourcePropType } from 'react-native'

import { imageSources, type ImageName } from './imageSources'

const isKnown = (name: string): name is ImageName => Object.hasOwn(imageSources, name)

/** A picture that ships with the app. Names may come from data, such as a payment method's picture key. */
export function loadImage(name: ImageName | (string & {})): ImageSourcePropType {
  if (isKnown(name)) return imageSources[name]
  console.log('images[imageName]', name)
  return imageSources.safe
}
