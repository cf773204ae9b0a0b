/*
 * Declares the requests for members' interests and feedback tickets, most of them under
 * `frontServiceUrl`, and two that fetch outside content: the HTML of a page and the details of an
 * item. Loading the interests takes two steps, the request and then the translations of its types.
 * The item request uses the plain `get` of the request layer with a full URL, not the operations
 * built in `rows`.
 */
import { Platform } from 'react-native'

import { pageOrigin } from '@/config/pageOrigin'
import { appType, joinUrl, partnerApiUrl } from '@/config/site'
import type { UserLikes } from '@/config/stateTypes'

import type { ApiResponse } from '../response'
import { get } from '../mainRequest'
import type { RequestOptions } from '../operation'
import { frontServiceUrl, transferKeysConfigToSetMap } from '../translation'
import { post } from './rows'
import type { FeedbackMessage, FeedbackPage, FeedbackTicket, GoodsView, Id } from './types'

const loadLikes = post<UserLikes, UserLikes>(`${frontServiceUrl}/userLikes/find`, {
  read: true,
  body: 'type',
})

/** Loads the member's interests and the translations of `likeTypes`, which stays a comma-separated string. */
async function userLikes(input?: UserLikes, settings?: RequestOptions): Promise<ApiResponse<UserLikes>> {
  const reply = await loadLikes(input, settings)
  if (settings?.untranslated) return reply
  // "a,b" becomes `['a', 'b']`; missing types become a list with one empty string.
  const likeTypes = (reply?.data?.likeTypes ?? '').split(',')
  // The list goes in an object of its own, so the reply keeps its string. The wait ensures that
  // the translations are handled before the caller gets the reply.
  await transferKeysConfigToSetMap({ transferKeysConfig: [['data.likeTypes']] }, { data: { likeTypes } })
  return reply
}

/**
 * The fixed fields come after the input, so they replace its `appType` and its whole `param`. `{
 * goodsItems: 'a;b' }` keeps its goods and gains both fields.
 */
const withoutToast = (input?: object) => ({ ...input, appType, param: { hideToastTip: true } })

/**
 * `updateUserLikes` and `userLikesUpdate` post to the same path and differ in their bodies: only
 * the second asks for no toast.
 */
export const frontOperations = {
  userLikes,
  createUserLikes: post<UserLikes, UserLikes>(`${frontServiceUrl}/userLikes/create`, { body: 'type' }),
  updateUserLikes: post<UserLikes, UserLikes>(`${frontServiceUrl}/userLikes/update`, { body: 'type' }),
  userLikesUpdate: post<UserLikes, UserLikes>(`${frontServiceUrl}/userLikes/update`, { body: withoutToast }),
  userLikesBind: post<{ memberCode?: string; orderCode?: string; goodsItems: string }>(
    `${frontServiceUrl}/userLikes/bind`,
    { body: withoutToast },
  ),
  transfer302Url: post(`${frontServiceUrl}/platformClientTools/getRedirectUrl`, { read: true, body: 'type' }),

  // Feedback tickets. Errors of this service have `message` instead of `msg`, so the request layer shows no toast: the
  // screens do.
  createFeedback: post<Partial<FeedbackTicket>>(`${frontServiceUrl}/feedback/create`),
  listFeedbacks: post<Record<string, unknown>, FeedbackPage<FeedbackTicket>>(
    `${frontServiceUrl}/feedback/list`,
    {
      read: true,
    },
  ),
  updateFeedbackStatus: post(`${frontServiceUrl}/feedback/updateStatus`),
  quickUpdateFeedbackStatus: post(`${frontServiceUrl}/feedback/quickStatus`),
  createFeedbackMessage: post<Partial<FeedbackMessage>>(`${frontServiceUrl}/feedback/message/create`),
  listFeedbackMessages: post<
    { feedbackId: Id; page?: number; pageSize?: number },
    FeedbackPage<FeedbackMessage>
  >(`${frontServiceUrl}/feedback/message/list`, { read: true }),

  /** Fetches the HTML of a third-party site through the server, since browsers block direct requests. */
  fetchHtml: post<{ url: string; delay?: number }>('/fetchHtml/get-html-by-url', { read: true }),
  getQqlAllDetail: (input: { itemid: Id }) => {
    // In a browser the request goes to the origin of the page itself. Native apps have no page and
    // use the partner's host.
    const site = Platform.OS === 'web' ? pageOrigin() : partnerApiUrl
    // Encoding keeps an id from adding parameters to the query: "1&x=2" becomes "1%26x%3D2".
    const item = encodeURIComponent(input.itemid)
    return get(
      joinUrl(site, `/hox/v1frontend/tp-taobao-trade-item/view-taobao?itemid=${item}`),
    ) as Promise<GoodsView>
  },
}
