import { RequestError } from '@/services/response'

import { errorText, rethrowUnconfirmed } from './errors'

jest.mock('@/i18n/language', () => ({ $t: (key: string) => key, currentLanguage: () => 'en' }))

const failed = (status: number, reply?: unknown) =>
  new RequestError(`Request failed with status code ${status}`, status, '/pay', reply)

test.each([
  ['the message of an error response', { success: false, msg: 'Sold out' }, 'Sold out'],
  ['the message of an error response with status 400', failed(400, { msg: 'Sold out' }), 'Sold out'],
  ['a general text for an HTML error page', failed(400, '<html>'), 'messages.serviceErr'],
  [
    'a general text instead of the exception of a 503',
    failed(503, { msg: 'NullPointerException' }),
    'messages.serviceErr',
  ],
  [
    'a request to sign in again for an expired session',
    failed(401, { msg: '请先登录' }),
    'messages.pleaseReLogin',
  ],
  ['a network error for a lost connection', failed(0), 'messages.networkError'],
  ['a general text for a gateway timeout', failed(504, '<html>'), 'messages.serviceErr'],
])('shows %s', (_, failure, text) => {
  for (const otherwise of ['messages.networkError', 'common.messages.networkError'])
    expect(errorText(failure, otherwise)).toBe(text)
})

test('shows the fallback for a response without data whose message is "success"', () => {
  expect(errorText({ success: true, msg: 'success' }, 'common.orderFailed')).toBe('common.orderFailed')
})

test.each([
  [0, true],
  [502, true],
  [504, true],
  [524, true],
  [400, false],
  [503, false],
])('status %i means that the outcome is unknown: %s', async (status, isInDoubt) => {
  const answer = Promise.reject(failed(status)).catch(rethrowUnconfirmed('messages.passwordUnconfirmed'))
  await expect(answer).rejects.toHaveProperty(
    'message',
    isInDoubt ? 'messages.passwordUnconfirmed' : `Request failed with status code ${status}`,
  )
})
