import { File } from 'expo-file-system'

/** Accepts paths with and without `file://`, which native modules omit. */
export const fileAt = (path: string) => new File(path.includes('://') ? path : `file://${path}`)
