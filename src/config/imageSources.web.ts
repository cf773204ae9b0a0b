/*
 * Turns each path in the JSON table into a `uri` source under `h5Prefix`, keyed by the same name.
 */
import type { ImageSourcePropType } from 'react-native'

import imageFiles from './imageFiles.json'
import { h5Prefix } from './site'

export type ImageName = keyof typeof imageFiles

export const imageSources = Object.fromEntries(
  Object.entries(imageFiles).map(([name, file]) => [name, { uri: `${h5Prefix}${file}` }]),
) as Record<ImageName, ImageSourcePropType>
