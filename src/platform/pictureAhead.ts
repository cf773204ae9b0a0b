import { Image } from 'expo-image'

/** Fetches a picture that is about to show. */
export const fetchPicture = (address: string) => void Image.prefetch(address)
