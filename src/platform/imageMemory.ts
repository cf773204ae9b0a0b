import { Image } from 'expo-image'

import { toHttps } from './toHttps'

/** Frees the memory of images that aren't visible. Their files stay cached on the device. */
export const clearImageMemory = () => void Image.clearMemoryCache()

/** Prefetches an image that is about to be shown. */
export const fetchPicture = (url: string) => void Image.prefetch(toHttps(url))
