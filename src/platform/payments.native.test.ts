/*
 * Checks how the payment functions turn the differing answers of native bridges into one result
 * shape. Each test registers fake bridges by name, which the functions then look up when they are
 * called. Failures are expected as results, not as rejections.
 */
import { Platform } from 'react-native'

import { registerBridge } from './bridges'
import { payWithAlipay, payWithPaypal, payWithWechat } from './payments'

beforeAll(() => void jest.spyOn(console, 'warn').mockImplementation())

/**
 * Must contain each name that a test registers, or the fake would stay for later tests. The test
 * of a missing Alipay app needs `AliPayBridge` to be gone.
 */
const names = ['AliPayBridge', 'WechatPayBridge', 'BaseBridge', 'PayPalBridge']
afterEach(() => names.forEach((name) => registerBridge(name)))

// A boolean `success` is passed on with its other fields, such as `code`. Without one, the status
// decides: "9000" gives `true`, "6001" gives `false`.
test.each([
  [
    { success: false, code: 3 },
    { success: false, code: 3 },
  ],
  [{ resultStatus: '9000' }, { success: true, resultStatus: '9000' }],
  [
    { resultStatus: '6001', memo: 'cancelled' },
    { success: false, memo: 'cancelled' },
  ],
  [undefined, { success: true }],
])('normalises the Alipay result %j', async (response, expected) => {
  registerBridge('AliPayBridge', { pay: async () => response })
  expect(await payWithAlipay('order')).toMatchObject(expected)
})

test('resolves to an error result if the payment app is missing or fails', async () => {
  expect(await payWithAlipay('order')).toEqual({ success: false, message: 'Alipay native bridge not found' })
  registerBridge('AliPayBridge', { pay: async () => Promise.reject(new Error('not installed')) })
  expect(await payWithAlipay('order')).toEqual({ success: false, message: 'not installed' })
})

test('passes the timestamp to WeChat as a string on iOS', async () => {
  const pay = jest.fn(async () => {})
  registerBridge('WechatPayBridge', { pay })
  await payWithWechat({ appId: '', nonceStr: '', partnerId: '', prepayId: '', sign: '', timeStamp: 5 })
  expect(pay).toHaveBeenCalledWith(expect.objectContaining({ timeStamp: Platform.OS === 'ios' ? '5' : 5 }))
})

// The JSON string keeps `success` as the string "true". For `null` the parser throws an error
// without a message, so the fallback text built from the provider's name appears.
test.each([
  ['{"success":"true","orderId":"O","payerId":"P"}', { success: 'true', orderId: 'O', payerId: 'P' }],
  [
    { orderId: 'O', payerId: 'P' },
    { success: true, orderId: 'O', payerId: 'P' },
  ],
  ['cancelled', { success: true, orderId: undefined }],
  [null, { success: false, message: 'Paypal Pay failed' }],
])('normalises the PayPal result %j', async (response, expected) => {
  const [used, other] =
    Platform.OS === 'ios' ? ['PayPalBridge', 'BaseBridge'] : ['BaseBridge', 'PayPalBridge']
  registerBridge(other, { pay: async () => ({ success: true }) })
  // Only the other platform's bridge exists at this point. It would report success, so a failure
  // proves that it was not used.
  expect(await payWithPaypal({ type: 'paypalPay', code: 'O' })).toMatchObject({ success: false })
  registerBridge(used, { pay: async () => response })
  expect(await payWithPaypal({ type: 'paypalPay', code: 'O' })).toMatchObject(expected)
})
