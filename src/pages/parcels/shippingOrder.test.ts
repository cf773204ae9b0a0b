/*
 * Runs the real shipping order functions, one test against a local HTTP back end and the other
 * with fake timers and a counted `post`. `jest.requireActual` bypasses any mock registered for the
 * module.
 */
import i18next from 'i18next'

import { $on } from '@/base/events'
import { createRequestCache } from '@/services/requestCache'
import { startTestBackend } from '@/services/testBackend'

test('shows no toast if a cancellation fails: the calling screen shows the error', async () => {
  jest.spyOn(console, 'warn').mockReturnValue()
  const backend = await startTestBackend()
  process.env.EXPO_PUBLIC_SITE_ROOT = backend.url
  await i18next.init({ lng: 'en', showSupportNotice: false })
  const { cancelOrder } = jest.requireActual<typeof import('./shippingOrder')>('./shippingOrder')
  const toast = jest.fn()
  $on('PAGE_TOAST_SHOW', toast)

  const errorResponse = { success: false, msg: 'Too late' }
  backend.reply('/qzUserOrder/cancel', { body: errorResponse }, { status: 500 })
  // The lookup brings no order data, so the order doesn't count as cancelled and the failure with
  // status 500 is thrown. The first cancellation is refused in a regular response, which is
  // returned instead.
  backend.reply('/qzUserOrder/queryOrderById', { body: { success: false, msg: 'No such order' } })
  expect(await cancelOrder({ id: 1, orderCode: 'SO1' })).toMatchObject(errorResponse)
  await expect(cancelOrder({ id: 1, orderCode: 'SO1' })).rejects.toMatchObject({ status: 500 })
  expect(toast).not.toHaveBeenCalled()
  backend.stop()
})

test('reloads the lists a second after a change, without the cached responses', async () => {
  jest.useFakeTimers()
  const { notifyListsChangedLater } = jest.requireActual<typeof import('./shippingOrder')>('./shippingOrder')
  const post = jest.fn(async () => ({ success: true }))
  const { initSingleCacheWillFetch: loadList } = createRequestCache({ get: post, post })
  // Fills the cache with the first request, so a later load sends another one only if the cache
  // was emptied.
  await loadList({})
  $on('create-collection-order-success', () => void loadList({}))
  notifyListsChangedLater(() => false)
  jest.advanceTimersByTime(1000)
  // `isNeeded` returned false, so neither the cache nor the lists were touched.
  expect(post).toHaveBeenCalledTimes(1)
  notifyListsChangedLater()
  jest.advanceTimersByTime(1000)
  // The cache must be emptied before the event is sent, or the listener would get the cached
  // response and the count would stay at 1.
  expect(post).toHaveBeenCalledTimes(2)
})
