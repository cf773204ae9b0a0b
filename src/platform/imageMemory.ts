import { Image } from 'expo-image'

/** Gives back the memory of pictures that are no longer in sight. The copies on the device stay. */
export const clearImageMemory = () => void Image.clearMemoryCache()
