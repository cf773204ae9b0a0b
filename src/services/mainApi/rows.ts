import { Platform } from 'react-native'

import * as mainRequest from '../mainRequest'
import { createOperations } from '../operation'

export { cacheTags } from '../cacheTags'

/** Helpers for operations of the main back end. */
export const { get, post } = createOperations(mainRequest)

/** Reads that phones make without the envelope rules: no message, no second try. */
export const { get: getPlain } = createOperations({
  post: mainRequest.post,
  get: Platform.OS === 'web' ? mainRequest.get : (path) => mainRequest.appGet(path),
})
