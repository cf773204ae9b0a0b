/*
 * Reads and writes the messages of a feedback ticket. loadThread fetches the latest pages, and
 * addMessage sends a message with rules that use loadThread to look for the same message among
 * those already stored.
 */
import type { ApiResponse } from '@/services/response'
import { newEntryRules, createIdempotentSubmit } from '@/services/createIdempotentSubmit'
import { mainApi } from '@/services/mainApi'
import type { FeedbackMessage, Id } from '@/services/mainApi/types'
import type { RequestOptions } from '@/services/operation'

const pageSize = 50

/** Loads the latest messages of a ticket, oldest first: the last two pages at most. */
export async function loadThread(
  feedbackId: Id,
  options?: RequestOptions,
): Promise<ApiResponse<FeedbackMessage[]>> {
  const load = (page: number) => mainApi.listFeedbackMessages({ feedbackId, page, pageSize }, options)
  const first = await load(1)
  const last = Math.ceil(Number(first.data?.total ?? 0) / pageSize)
  // With 120 messages last is 3, so pages 2 and 3 are loaded and messages 51 to 120 returned; page
  // 1 just supplied the total. With 80, the first page is reused. A missing total gives 0 and
  // keeps the first page.
  const pages = last > 1 ? await Promise.all([last > 2 ? load(last - 1) : first, load(last)]) : [first]
  const failed = pages.find(({ success }) => !success)
  // One failed page fails the whole load, so a thread with a gap is never returned as complete.
  if (failed) return { ...failed, data: undefined }
  return { ...first, data: pages.flatMap(({ data }) => data?.data ?? []) }
}

interface Message {
  feedbackId: Id
  senderId: string
  message: string
}

const add = createIdempotentSubmit({
  key: ({ feedbackId }: Message) => `message about ${feedbackId}`,
  ...newEntryRules({
    async list({ feedbackId }: Message, options) {
      const reply = await loadThread(feedbackId, options)
      // Thrown so that a failed load isn't taken for a thread without the message.
      if (!reply.data) throw reply
      return [...reply.data].reverse()
    },
    idOf: ({ id }) => id,
    find: (added, { message }) =>
      added.find((one) => one.senderType === 'user' && one.message?.trim() === message),
  }),
})

export const addMessage = (message: Message) =>
  add(message, () => mainApi.createFeedbackMessage({ ...message, senderType: 'user' }))
