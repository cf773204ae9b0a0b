/*
 * Simulates payments, from creating an order to crediting it. An order is added by newPayOrder,
 * startPayment records the chosen method and returns what the client needs to open it, and the
 * outcome then arrives by one of several ways: the payment page, polling, a PayPal confirmation or
 * the member's next look at the balance. All of these end in settle, which marks the order as paid
 * and runs the onPaid function for its kind. The orders in db.payOrders are shared and changed in
 * place, so these steps find each other's results there.
 */
import { CustomResponse, ok, fail, type Call, type Feature } from '../backend'
import { shopSymbol } from '../currency'
import { nextId, currentTime } from '../dates'
import type { Db } from '../db'
import { addVocabulary, translate } from '../translate'
import { fundOf, moveBalance } from './funds'

/** A payment of a recharge, a shipping order or a purchase order. */
export interface PayOrder {
  id: number
  payOrderCode: string
  memberId: number
  /**
   * Selects the function in onPaid that settle runs, so a new kind needs an entry there before its
   * first payment.
   */
  kind: string
  /** Amount in the shop's currency. */
  amount: number
  /**
   * Unset until startPayment or settle records a method.
   */
  payType?: string
  /** Whether the member was sent to a payment app that does not report the outcome. */
  isInPaymentApp?: boolean
  /** Number of times that the client has polled the outcome. */
  polls: number
  /**
   * Its presence is what marks the order as paid; settle, isPaid and payRecharge all test it.
   */
  paidAt?: string
}

/**
 * Sent as JSON text in the otherConfigJson of method 400. The text in notes is also a vocabulary
 * key at the end, so change both together.
 */
const bankTransfer = {
  paymentInfo: {
    bankDetails: {
      bankLogo: '',
      bankName: '玉山銀行',
      accountName: '海淘集運有限公司',
      accountNumber: '808-1234567890',
      branchName: '信義分行',
    },
    qrCode: { imageURL: '' },
    notes: '转账后请上传凭证，一个工作日内入账。',
    isRequiredEmail: true,
    isRequiredCompanyIdCard: false,
    emailPlaceholder: '',
  },
}

const taobaoShop = {
  taobaoShopName: '海淘集运补款店',
  taobaoItemCommand: '',
  taobaoShopLink: 'https://shop.example/haitao',
  taobaoDefaultItemLink: 'https://shop.example/haitao/item',
  remark: '',
}

/**
 * The extra fields are spread last so that they can replace the empty defaults, as method 400 does
 * with otherConfigJson. The id is the numeric form of payType: '900' gives 900.
 */
const method = (payType: string, payTypeDisplay: string, displaySeq: number, more: object = {}) => ({
  id: Number(payType),
  payType,
  payTypeDisplay,
  displaySeq,
  serviceChargeType: '',
  otherConfigJson: '',
  ...more,
})

export const seedPayments = () => ({
  /** `countries` limits a payment method to some destinations. */
  payMethods: [
    method('100', '余额支付', 90),
    method('900', '街口支付', 80, {
      serviceChargeType: 'rate',
      serviceChargeConfig: 0.035,
      payCurrencyCode: 'TWD',
      countries: ['中國臺灣'],
    }),
    method('1000', '绿界支付', 70, {
      serviceChargeType: 'fix',
      serviceChargeConfig: 5,
      payCurrencyCode: 'TWD',
      countries: ['中國臺灣'],
    }),
    method('700', '支付宝', 60),
    method('600', '微信支付', 50),
    method('1200', 'PayPal', 40, {
      serviceChargeType: 'rate',
      serviceChargeConfig: 0.039,
    }),
    method('400', '银行转账', 30, { payCurrencyCode: 'TWD', otherConfigJson: JSON.stringify(bankTransfer) }),
    method('500', '淘宝代付', 20, { otherConfigJson: JSON.stringify(taobaoShop) }),
  ] as Record<string, any>[],
  payOrders: [] as PayOrder[],
})

/** Called after a successful payment, by its `kind`. Each feature adds its own function. */
export const onPaid: Record<string, (db: Db, payOrder: PayOrder) => void> = {
  recharge: (db, { memberId, amount, payType, payOrderCode }) => {
    // The method is read from the order, which works because settle stores payType before it calls
    // this function.
    const { payTypeDisplay } = payMethod(db, payType)
    moveBalance(db, memberId, amount, `充值（${translate(payTypeDisplay, 'en')}）`, { payOrderCode })
  },
}

/**
 * An unknown type gives an empty object, so callers can destructure the result and get undefined
 * fields instead of an exception.
 */
export const payMethod = (db: Db, payType?: string) =>
  db.payMethods.find((one) => one.payType === payType) ?? {}

export function newPayOrder(db: Db, memberId: number, kind: string, amount: number): PayOrder {
  const id = nextId()
  // The code is derived from the id, so id 7100 gives PAY7100. It is the key by which the client,
  // the payment page and findPayOrder refer to the order.
  const payOrder = { id, payOrderCode: `PAY${id}`, memberId, kind, amount, polls: 0 }
  db.payOrders.push(payOrder)
  return payOrder
}

/** Marks a payment as paid. Idempotent. */
export function settle(db: Db, payOrder: PayOrder, payType = payOrder.payType) {
  // Several ways can report the same payment, for example a repeated form post. Without this check
  // a recharge would be credited twice.
  if (payOrder.paidAt) return
  // This must come before onPaid, whose functions read payType, and which may reach settle again
  // for the same order.
  Object.assign(payOrder, { payType, paidAt: currentTime(), isInPaymentApp: false })
  onPaid[payOrder.kind](db, payOrder)
}

/**
 * Marks payments as paid if their payment app does not report the outcome. Called when the member loads the balance or
 * orders.
 */
export function settlePaymentApps({ db, member }: Call) {
  for (const payOrder of db.payOrders) {
    // Without a signed-in member the id is undefined, which equals no order's memberId, so nothing
    // is settled.
    if (payOrder.isInPaymentApp && payOrder.memberId === member?.id) settle(db, payOrder)
  }
}

/**
 * Makes text fit for HTML content and quoted attributes by replacing five special characters with
 * numeric references. Null and undefined become an empty string.
 */
const escaped = (text: unknown) =>
  String(text ?? '').replace(/[&<>"']/g, (character) => `&#${character.charCodeAt(0)};`)

/** Starts a payment with a provider. Returns the data that the client needs to open the provider's page or app. */
export function startPayment({ origin }: Call, payOrder: PayOrder, payType: string, returnPageUrl = '') {
  const { payOrderCode } = payOrder
  const page = `${origin}/api/pay/page`
  // Clears what an earlier attempt left behind, so that a member who switches methods starts again
  // with zero polls.
  Object.assign(payOrder, { payType, polls: 0, isInPaymentApp: false })
  const wechat = {
    appId: 'wx0000000000000000',
    partnerId: '1900000000',
    prepayId: `wx${payOrderCode}`,
    nonceStr: payOrderCode,
    timeStamp: String(Math.floor(Date.now() / 1000)),
    sign: 'MOCK',
  }
  // The names are those that payPage reads. Quotes in the URL are encoded because the value is put
  // into a double-quoted attribute below.
  const fields = { MerchantTradeNo: payOrderCode, ClientBackURL: returnPageUrl.replace(/"/g, '%22') }
  const inputs = Object.entries(fields).map(
    ([name, value]) => `<input type="hidden" name="${name}" value="${value}">`,
  )
  // Methods 900 and 1000 lead to the same page, one by a URL with a query and the other by a
  // posted form, which is why the page is registered for both.
  const responses: Record<string, object> = {
    600: { wxPayAppOrderResult: wechat },
    700: { html: `method=alipay.trade.app.pay&out_trade_no=${payOrderCode}&sign=MOCK` },
    900: { redirectUrl: `${page}?${new URLSearchParams(fields)}` },
    1000: { html: `<form action="${page}" method="post">${inputs.join('')}</form>` },
    1200: { paypayAppOrderResult: { orderId: `PAYPAL-${payOrderCode}` } },
  }
  // Types without an entry, such as 100 for the balance or 400 for a bank transfer, give
  // undefined, which callers have to handle.
  return responses[payType] && { ...responses[payType], payOrderCode }
}

const findPayOrder = (db: Db, code: unknown) => db.payOrders.find(({ payOrderCode }) => payOrderCode === code)

/** Returns the URL to which the member returns after paying, or an empty string if it is not an http or https URL. */
function parseReturnUrl(url: unknown): string {
  const text = String(url)
  // The pattern excludes other schemes, and canParse excludes text such as a bare scheme without a
  // host. A missing value becomes the text 'undefined' and fails the pattern too.
  return /^https?:\/\//.test(text) && URL.canParse(text) ? text : ''
}

/** The payment page of a provider. */
function payPage({ db, body, query, origin }: Call): never {
  // Posted fields take precedence over the query, so one function serves both kinds of request.
  const field = (name: string) => body[name] ?? query.get(name)
  const payOrder = findPayOrder(db, field('MerchantTradeNo'))
  if (!payOrder) throw new CustomResponse(404, 'No such payment.')
  const returnUrl = parseReturnUrl(field('ClientBackURL'))
  // The cancel page receives the query of the return URL: one that ends in ?id=5 gives a cancel
  // URL ending in ?id=5. With an empty return URL the && skips the URL constructor, which would
  // throw.
  const cancelUrl = `${origin}/h5/static/html/app_pay_cancel.html${returnUrl && new URL(returnUrl).search}`
  const name = escaped(translate(payMethod(db, payOrder.payType).payTypeDisplay, 'zh-tw'))
  // Showing the page changes nothing. The order is settled when the form is posted, and
  // finishPayPage reads its two hidden fields, payOrderCode and back.
  const html = `<!doctype html><html><head><meta charset="utf-8"><meta name="viewport" content="width=device-width">
<title>${name}</title><style>body{font:16px system-ui;margin:0;background:#f5f6f8;color:#222}
main{max-width:360px;margin:12vh auto;padding:32px 24px;background:#fff;border-radius:16px;text-align:center}
b{display:block;font-size:36px;margin:16px 0 28px}button{width:100%;padding:14px;border:0;border-radius:24px;background:#4770db;color:#fff;font-size:16px}
a{display:block;margin-top:18px;color:#666}</style></head><body><main>${name} · ${payOrder.payOrderCode}
<b>${shopSymbol(db)}${payOrder.amount}</b><form method="post" action="/api/pay/done">
<input type="hidden" name="payOrderCode" value="${payOrder.payOrderCode}"><input type="hidden" name="back" value="${escaped(returnUrl)}">
<button>確認付款 Pay</button></form><a href="${escaped(cancelUrl)}">返回 Back</a></main></body></html>`
  throw new CustomResponse(200, html, { 'Content-Type': 'text/html; charset=utf-8' })
}

function finishPayPage({ db, body, origin }: Call): never {
  const payOrder = findPayOrder(db, body.payOrderCode)
  // An unknown code settles nothing, but the browser is still redirected.
  if (payOrder) settle(db, payOrder)
  const successUrl = `${origin}/h5/static/html/app_pay_success.html`
  // ECPay returns members by POST: status 307 keeps the method.
  const status = payOrder?.payType === '1000' ? 307 : 303
  // The return URL is checked again, since it comes back from a form field. For the other methods,
  // 303 makes the browser continue with GET.
  throw new CustomResponse(status, '', { Location: parseReturnUrl(body.back) || successUrl })
}

function isPaid({ db, param, headers }: Call) {
  const payOrder = findPayOrder(db, param.payOrderCode)
  if (!payOrder) return ok(0)
  // Counted before the test below: the first poll makes this 1 and the answer is 0, the second
  // makes it 2, and the order is settled and answered with 1.
  payOrder.polls++
  // A WeChat payment counts as paid at the second poll, but only in native apps. Web apps, whose requests have a
  // cookie, can't open WeChat.
  if (payOrder.payType === '600' && !headers.cookie && payOrder.polls > 1) settle(db, payOrder)
  return ok(payOrder.paidAt ? 1 : 0)
}

function confirmPaypal({ db, body }: Call) {
  // Undoes the prefix from startPayment: PAYPAL-PAY7100 becomes PAY7100.
  const payOrder = findPayOrder(db, String(body.token).replace('PAYPAL-', ''))
  if (!payOrder) return fail('PayPal 订单不存在')
  settle(db, payOrder, '1200')
  return ok(true)
}

function orderRecharge({ db, param, requireMember }: Call) {
  const amount = Number(param.createOrderSkuReqDTOList?.[0]?.buyAmount)
  // Written as a negation so that NaN is refused too, which is what a missing or non-numeric
  // buyAmount gives.
  if (!(amount > 0)) return fail('充值金额不正确')
  const { payOrderCode } = newPayOrder(db, requireMember().id, 'recharge', amount)
  return ok({ payOrderCode })
}

function payRecharge(call: Call) {
  const { payOrderCode, payType, returnPageUrl } = call.param
  const payOrder = findPayOrder(call.db, payOrderCode)
  // Another member's order gets the same answer as one that doesn't exist.
  if (!payOrder || payOrder.memberId !== call.requireMember().id) return fail('订单不存在')
  if (payOrder.paidAt) return fail('订单已支付')
  const response = startPayment(call, payOrder, String(payType), returnPageUrl)
  if (!response) return fail('不支持的支付方式')
  // Has to follow startPayment, which resets the flag. Once it is set, settlePaymentApps treats
  // the order as paid at the member's next visit.
  payOrder.isInPaymentApp = payType === '700'
  return ok(response)
}

function methods({ db, param }: Call) {
  // A method without countries is offered everywhere, and a request without a country gets them
  // all. Of the eight seeded methods, a destination other than 中國臺灣 gets six.
  const found = db.payMethods.filter(
    ({ payType, countries }) =>
      (!param.payType || payType === String(param.payType)) &&
      (!param.country || !countries || countries.includes(param.country)),
  )
  return ok({ dataList: found, totalRecord: found.length })
}

export const payments: Feature = {
  main: {
    '/admin/fundInfo/queryByUserId': (call) => {
      // Settles first, so that the balance read in the next line already includes a recharge paid
      // in an app.
      settlePaymentApps(call)
      return ok(fundOf(call.db, call.requireMember().id))
    },
    '/admin/dealerShop/queryCurrentShop': ({ db }) =>
      ok({ ...db.shop, defaultCurrencySymbol: shopSymbol(db) }),
    '/admin/dealerShopPaymentConfig/queryPageList': methods,
    '/admin/mallGoods/itemSpuDetail': ({ db }) =>
      ok({
        dealerShopId: db.shop.id,
        title: '余额充值',
        dealerItemSkuRespDTOS: [{ id: 1, iconUrl: '', inventory: 999999 }],
      }),
    '/admin/mallOrder/confirmOrder': ({ param, requireMember }) => {
      requireMember()
      const lines: object[] = param.confirmOrderSkuReqDTOList ?? []
      // A unit price of 1 makes the quantity equal the amount, in line with orderRecharge, which
      // uses buyAmount directly: 200 units cost 200.
      return ok({
        confirmOrderSkuRespDTOList: lines.map(() => ({
          dealerInfoId: 1,
          dealerItemSpuId: 1,
          originalUnitPrice: 1,
        })),
      })
    },
    '/admin/mallOrder/createOrder': orderRecharge,
    '/admin/mallOrder/paymentOrder': payRecharge,
    '/admin/mallOrder/queryMiniProgramPayOrderByBizTradeId': isPaid,
    '/admin/mallOrder/paypal/notify/appconfirmsuccess': confirmPaypal,
    'GET /pay/page': payPage,
    '/pay/page': payPage,
    '/pay/done': finishPayPage,
  },
}

// Keys have to equal the display names and messages above character for character.
addVocabulary({
  余额充值: ['Top-up', '残高チャージ'],
  余额支付: ['Balance', '残高払い'],
  街口支付: ['JKOPay', 'JKOPay'],
  绿界支付: ['ECPay', 'ECPay'],
  支付宝: ['Alipay', 'Alipay'],
  微信支付: ['WeChat Pay', 'WeChat Pay'],
  银行转账: ['Bank transfer', '銀行振込'],
  淘宝代付: ['Taobao transfer', 'タオバオ経由'],
  订单已支付: ['This order has been paid', 'この注文は支払い済みです'],
  订单不存在: ['No such order', '注文が見つかりません'],
  不支持的支付方式: ['This payment method is not supported', 'この支払い方法には対応していません'],
  '转账后请上传凭证，一个工作日内入账。': [
    'Upload the voucher after the transfer; it is credited within one working day.',
    '振込後に証明書をアップロードしてください。1営業日以内に反映されます。',
  ],
})
