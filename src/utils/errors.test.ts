/*
 * Checks which text a member sees for a failed request, and when a failed write counts as possibly
 * done. The errors are built by hand, either as plain replies or as a `RequestError` with a
 * status, so no request is sent.
 */
import { RequestError } from '@/services/response'

import { errorText, rethrowUnconfirmed } from './errors'

// Returns the key itself, so the expected texts below are translation keys.
jest.mock('@/i18n/language', () => ({ $t: (key: string) => key, currentLanguage: () => 'en' }))

const requestError = (status: number, reply?: unknown) =>
  new RequestError(`Request failed with status code ${status}`, status, '/pay', reply)

test.each([
  ['the message of an error response', { success: false, msg: 'Sold out' }, 'Sold out'],
  ['the message of an error response with status 400', requestError(400, { msg: 'Sold out' }), 'Sold out'],
  ['a general text for an HTML error page', requestError(400, '<html>'), 'messages.serviceErr'],
  [
    'a general text instead of the exception of a 503',
    requestError(503, { msg: 'NullPointerException' }),
    'messages.serviceErr',
  ],
  [
    'a request to sign in again for an expired session',
    requestError(401, { msg: '请先登录' }),
    'messages.pleaseReLogin',
  ],
  ['a network error for a lost connection', requestError(0), 'messages.networkError'],
  ['a general text for a gateway timeout', requestError(504, '<html>'), 'messages.serviceErr'],
  [
    'a general text instead of a message for developers',
    { success: false, msg: '内部服务错误' },
    'messages.serviceErr',
  ],
  [
    'no "Done" if a successful response lacks the data',
    { success: true, msg: 'Done' },
    'messages.serviceErr',
  ],
])('shows %s', (_, error, text) => {
  // Both keys end in "messages.networkError", which `errorText` replaces by the service error once
  // the back end has responded. Only status 0 still blames the network.
  for (const fallback of ['messages.networkError', 'common.messages.networkError'])
    expect(errorText(error, fallback)).toBe(text)
})

test('shows the fallback for a response without data whose message is "success"', () => {
  // This fallback doesn't blame the network, so it is shown unchanged.
  expect(errorText({ success: true, msg: 'success' }, 'common.orderFailed')).toBe('common.orderFailed')
})

test.each([
  [0, true],
  [502, true],
  [504, true],
  [524, true],
  [400, false],
  [503, false],
])('status %i means that the outcome is unknown: %s', async (status, isUnknown) => {
  // For an unknown outcome a plain object with just a message is thrown, otherwise the same error
  // again, so the test compares the message alone.
  const request = Promise.reject(requestError(status)).catch(
    rethrowUnconfirmed('messages.passwordUnconfirmed'),
  )
  await expect(request).rejects.toHaveProperty(
    'message',
    isUnknown ? 'messages.passwordUnconfirmed' : `Request failed with status code ${status}`,
  )
})
