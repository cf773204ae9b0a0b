import { Image } from 'expo-image'

import { toHttps } from './toHttps'

/** Gives back the memory of pictures that are no longer in sight. The copies on the device stay. */
export const clearImageMemory = () => void Image.clearMemoryCache()

/** Fetches a picture that is about to show. */
export const fetchPicture = (address: string) => void Image.prefetch(toHttps(address))
