/*
 * Handles feedback tickets and the conversation on each of them. Tickets and messages are separate
 * lists joined by feedbackId, and both carry the id of the member they belong to. Reading or
 * writing messages first looks the ticket up among the caller's own, so the tickets of others are
 * reported as not found. A new message also renews the ticket's updatedAt.
 */
import type { FeedbackMessage, FeedbackTicket } from '../../src/services/mainApi/types'
import { isSameId, ok, ownRecords, pageOf, type Call, type Feature } from '../backend'
import { daysAgo, nextId, currentTime } from '../dates'
import { addNames, addVocabulary } from '../translate'

/**
 * The owner, which the types of the service do not include.
 */
interface Owned {
  memberId: number
}

const firstMemberId = 501
/**
 * Several pictures are given as one string, separated by commas.
 */
const ticket = (
  id: number,
  status: FeedbackTicket['status'],
  days: number,
  title: string,
  introduction: string,
  picUrls = '',
) => ({
  id,
  memberId: firstMemberId,
  status,
  title,
  introduction,
  picUrls,
  updatedAt: daysAgo(days, '14:05:00'),
})

/**
 * Replies from the shop also carry the member's id, because messages are filtered by owner. The
 * senderType tells the two sides apart.
 */
const message = (id: number, feedbackId: number, senderType: string, days: number, text: string) => ({
  id,
  memberId: firstMemberId,
  feedbackId,
  senderType,
  message: text,
  createdAt: daysAgo(days, '14:05:00'),
})

/**
 * The feedbackId of each message must be the id of a ticket in the list above it.
 */
export const seedFeedback = () => ({
  /** Newest first. */
  feedbacks: [
    ticket(
      863,
      'processing',
      2,
      '包裹外箱破損',
      '收到時外箱有一角壓壞，內容物完好。',
      '/apph5/assets/designs/shortcut-track.png,/apph5/assets/designs/shortcut-ship.png',
    ),
    ticket(862, 'resolved', 20, '希望增加超商取貨', ''),
    ticket(861, 'closed', 48, '無法修改收貨地址', '訂單送出後想換地址。'),
  ] as (FeedbackTicket & Owned)[],
  /** Oldest first. */
  feedbackMessages: [
    message(871, 861, 'shop', 47, '地址已為您更新。'),
    message(872, 862, 'shop', 20, '超商取貨已經上線，歡迎使用！'),
    message(873, 863, 'user', 3, '請問可以加強包裝嗎？'),
    message(874, 863, 'shop', 2, '您好，下次出貨會為您加固，非常抱歉。'),
  ] as (FeedbackMessage & Owned)[],
})

/** Error response of the feedback service, which sends the reason in `message` instead of `msg`. */
const failWithMessage = (message: string) => ({ success: false, message })
addVocabulary({ 请填写标题: ['Please enter a title', 'タイトルを入力してください'] })

/**
 * Cuts one page out of the list; total is the length of the whole list.
 */
const page = (list: object[], { body }: Call) =>
  ok({ data: pageOf(list, body.page, body.pageSize, 1), total: list.length })
/**
 * Gives undefined both for an unknown ticket and for one of another member.
 */
const ticketOf = (call: Call) =>
  ownRecords(call.db.feedbacks, call).find(({ id }) => isSameId(id, call.body.feedbackId))

function create({ db, body, requireMember }: Call) {
  const member = requireMember()
  if (!body.title) return failWithMessage('请填写标题')
  // The body comes first, so a request cannot choose the id, owner or status of its ticket.
  db.feedbacks.unshift({
    ...body,
    id: nextId(),
    memberId: member.id,
    status: 'open',
    updatedAt: currentTime(),
  })
  return ok()
}

function addMessage(call: Call) {
  const found = ticketOf(call)
  if (!found) return failWithMessage('记录不存在')
  const { id: memberId } = call.requireMember()
  // Appended at the end, as this list runs from oldest to newest, unlike the tickets.
  call.db.feedbackMessages.push({ ...call.body, id: nextId(), memberId, createdAt: currentTime() })
  found.updatedAt = currentTime()
  return ok()
}

/**
 * A comparator for sort, not a yes or no: negative if the first message is older. Messages of the
 * same time are ordered by id, so 873 comes before 874.
 */
const isOlder = (one: FeedbackMessage, other: FeedbackMessage) =>
  one.createdAt!.localeCompare(other.createdAt!) || Number(one.id) - Number(other.id)

function listMessages(call: Call) {
  const found = ticketOf(call)
  if (!found) return failWithMessage('记录不存在')
  // The ticket has been found among the caller's own, and its stored id is used for the
  // comparison.
  const messages = ownRecords(call.db.feedbackMessages, call).filter(({ feedbackId }) =>
    isSameId(feedbackId, found.id),
  )
  // Messages that a test has added may have no time.
  for (const one of messages) one.createdAt ??= currentTime()
  // The times have to be filled in before this, as the comparator would fail on a missing one.
  return page(messages.sort(isOlder), call)
}

export const feedback: Feature = {
  main: {
    '/frontserver/feedback/list': (call) => {
      const { status } = call.body
      // An empty or missing status lists tickets in every state.
      const found = ownRecords(call.db.feedbacks, call).filter((one) => !status || one.status === status)
      return page(found, call)
    },
    '/frontserver/feedback/create': create,
    '/frontserver/feedback/message/list': listMessages,
    '/frontserver/feedback/message/create': addMessage,
  },
}

// Translations of the seeded texts, English first and then Japanese. A changed text above needs
// the same change in its key here.
addNames({
  包裹外箱破損: ['The outer box was damaged', '外箱が破損していました'],
  '收到時外箱有一角壓壞，內容物完好。': [
    'One corner was crushed when it arrived; the goods are fine.',
    '届いた箱の角がつぶれていましたが、中身は無事でした。',
  ],
  '請問可以加強包裝嗎？': ['Could you pack the next one more firmly?', '次回は梱包を補強できますか？'],
  '您好，下次出貨會為您加固，非常抱歉。': [
    'We are sorry. Your next parcel will be reinforced.',
    '申し訳ございません。次回は補強してお送りします。',
  ],
  希望增加超商取貨: ['Please offer pickup at a store', 'コンビニ受け取りを希望します'],
  '超商取貨已經上線，歡迎使用！': ['You can now pick up at a store!', 'コンビニ受け取りが始まりました！'],
  無法修改收貨地址: ['I cannot change my address', 'お届け先を変更できません'],
  '訂單送出後想換地址。': [
    'I would like another address for an order I have sent.',
    '注文後に住所を変更したいです。',
  ],
  '地址已為您更新。': ['We have changed the address for you.', '住所を変更しました。'],
})
