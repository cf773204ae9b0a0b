import type { ImageSourcePropType } from 'react-native'

import { images, type ImageName } from './images'

const isKnown = (name: string): name is ImageName => Object.hasOwn(images, name)

/** A picture that ships with the app. Names may come from data, such as a payment method's picture key. */
export function loadImage(name: ImageName | (string & {})): ImageSourcePropType {
  if (isKnown(name)) return images[name]
  console.log('images[imageName]', name)
  return images.safe
}
