import { File } from 'expo-file-system'

/** The file at a path; native modules leave the scheme out. */
export const fileAt = (path: string) => new File(path.includes('://') ? path : `file://${path}`)
