import { File } from 'expo-file-system'

/** Returns the file at a path. Adds `file://` if it is missing, since some native modules omit it. */
export const fileAt = (path: string) => new File(path.includes('://') ? path : `file://${path}`)
