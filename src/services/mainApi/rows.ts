import { Platform } from 'react-native'

import * as mainRequest from '../mainRequest'
import { createOperations } from '../operation'

export { cacheTags } from '../cacheTags'

/** `get` and `post` for the operations of the main back end. */
export const { get, post } = createOperations(mainRequest)

/** Reads that native apps send by `fetch`, without error messages and retries. */
export const { get: getPlain } = createOperations({
  post: mainRequest.post,
  get: Platform.OS === 'web' ? mainRequest.get : (path) => mainRequest.appGet(path),
})
