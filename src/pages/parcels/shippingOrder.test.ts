import i18next from 'i18next'

import { $on } from '@/base/events'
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
  backend.reply('/qzUserOrder/queryOrderById', { body: { success: false, msg: 'No such order' } })
  expect(await cancelOrder({ id: 1, orderCode: 'SO1' })).toMatchObject(errorResponse)
  await expect(cancelOrder({ id: 1, orderCode: 'SO1' })).rejects.toMatchObject({ status: 500 })
  expect(toast).not.toHaveBeenCalled()
  backend.stop()
})
