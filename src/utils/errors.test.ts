import { RequestError } from '@/services/response'

import { errorText, rethrowUnconfirmed } from './errors'

jest.mock('@/i18n/language', () => ({ $t: (key: string) => key, currentLanguage: () => 'en' }))

const failed = (status: number, reply?: unknown) =>
  new RequestError(`Request failed with status code ${status}`, status, '/pay', reply)

test.each([
  ['a refusal', { success: false, msg: 'Sold out' }, 'Sold out'],
  ['a refusal with an error status', failed(400, { msg: 'Sold out' }), 'Sold out'],
  ['an error page', failed(400, '<html>'), 'messages.serviceErr'],
  ['a server in trouble', failed(503, { msg: 'NullPointerException' }), 'messages.serviceErr'],
  ['a session that has ended', failed(401, { msg: '请先登录' }), 'messages.pleaseReLogin'],
  ['a lost connection', failed(0), 'messages.networkError'],
  ['a proxy that gave up waiting', failed(504, '<html>'), 'messages.serviceErr'],
])('%s is told in words that members understand', (_, failure, text) => {
  for (const otherwise of ['messages.networkError', 'common.messages.networkError'])
    expect(errorText(failure, otherwise)).toBe(text)
})

test('an answer that lacks what was asked for, and says "success", is told as a failure', () => {
  expect(errorText({ success: true, msg: 'success' }, 'common.orderFailed')).toBe('common.orderFailed')
})

test.each([
  [0, true],
  [502, true],
  [504, true],
  [524, true],
  [400, false],
  [503, false],
])('after status %i a change may have worked: %s', async (status, isInDoubt) => {
  const answer = Promise.reject(failed(status)).catch(rethrowUnconfirmed('messages.passwordUnconfirmed'))
  await expect(answer).rejects.toHaveProperty(
    'message',
    isInDoubt ? 'messages.passwordUnconfirmed' : `Request failed with status code ${status}`,
  )
})
