import type { ApiResponse } from '../response'
import { mallGet, mallPost } from '../mallRequest'
import { createOperations } from '../operation'

export { cacheTags } from '../cacheTags'

/** Helpers for operations of the mall back end. */
export const { post } = createOperations({ get: mallGet, post: mallPost })

/** Where a reply also holds its data converted to the display currency, these take the place of the plain ones. */
export const inDisplayCurrency = (reply: ApiResponse): ApiResponse =>
  reply.data?.convertData ? { ...reply, data: { ...reply.data, ...reply.data.convertData } } : reply

/** A body whose refusal is not toasted: the caller tells the member itself. */
export const quietly = <Body>(given: Body | undefined) => ({ ...given, param: { hideToastTip: 1 } })

/** A body with the fields that callers wrap in `param`. */
export const unwrapped = (given: { param?: object } | undefined) => ({ ...given?.param })
