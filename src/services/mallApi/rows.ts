import type { ApiResponse } from '../response'
import { mallGet, mallPost } from '../mallRequest'
import { createOperations } from '../operation'

export { cacheTags } from '../cacheTags'

/** `post` for the operations of the mall back end. */
export const { post } = createOperations({ get: mallGet, post: mallPost })

/** Replaces amounts by those in the display currency, if the response contains them. */
export const inDisplayCurrency = (reply: ApiResponse): ApiResponse =>
  reply.data?.convertData ? { ...reply, data: { ...reply.data, ...reply.data.convertData } } : reply

/** Shows no toast for error responses: the caller shows them. */
export const withoutToast = <Body>(input: Body | undefined) => ({ ...input, param: { hideToastTip: 1 } })

/** Moves the fields of `param` to the top level of the request. */
export const unwrapped = (input: { param?: object } | undefined) => ({ ...input?.param })
