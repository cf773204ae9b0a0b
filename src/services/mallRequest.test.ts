/*
 * Runs the mall's request module against a local test server and checks what is sent, what is
 * stored and what the caller gets. A test usually queues replies for a path, makes a call, then
 * inspects the recorded calls, the token in storage or the toasts. The server, the shop record and
 * the toast list are shared variables, reset before each test so that cases don't depend on their
 * order. Paths without a queued reply are answered too, so a test queues only the replies that
 * matter to it.
 */
import { changeLanguage, init } from 'i18next'

import { $on } from '@/base/events'
import { endSession, SessionChangedError, startSession } from '@/base/session'
import { localStorage } from '@/base/storage'
import type { AppState } from '@/config/stateTypes'

import { setShopLoader, setStateReader } from './state'
import { startTestBackend, type TestBackend } from './testBackend'

/**
 * Only the type is taken from the module here. A static import would load it before the server's
 * URL is known.
 */
type MallRequest = typeof import('./mallRequest')

let mall: TestBackend
let getMallApiUrlByShopConfig: MallRequest['getMallApiUrlByShopConfig']
let mallUrlForPage: MallRequest['mallUrlForPage']
let mallPost: MallRequest['mallPost']
let collectionUserToMallUser: MallRequest['collectionUserToMallUser']
let shopInfor: AppState['app']['shopInfor']
let toasts: string[]

const tokenKey = 'mall-app-token'
const guestSignIn = '/portal/auth/loginTourists'
const memberQuery = '/portal/user/queryCurrentUser'
const anna = { id: '7', memberCode: 'A7' }

beforeAll(async () => {
  mall = await startTestBackend()
  // The URL of the main back end is read when the modules are loaded. The test server plays both back ends.
  process.env.EXPO_PUBLIC_SITE_ROOT = mall.url
  ;({ getMallApiUrlByShopConfig, mallUrlForPage, mallPost, collectionUserToMallUser } =
    jest.requireActual<MallRequest>('./mallRequest'))
  await init({ lng: 'zh-CN', showSupportNotice: false })
  // The reader returns the variable's current value at each call, so a test switches the shop by
  // assigning `shopInfor`.
  setStateReader(() => ({ app: { shopInfor, config: {} }, user: anna }) as unknown as AppState)
  $on('PAGE_TOAST_SHOW', (toast) => toasts.push(toast!.text))
})

beforeEach(() => {
  mall.reset()
  localStorage.clear()
  endSession()
  // The settings are JSON text inside JSON text, hence the two nested `stringify` calls.
  shopInfor = {
    offiaccountFollowUrl: JSON.stringify({ otherJson: JSON.stringify({ mallApiUrl: mall.url }) }),
  }
  toasts = []
  jest.spyOn(console, 'warn').mockImplementation(() => {})
})

afterAll(() => mall.stop())

describe('the URL of the mall', () => {
  // In the unreadable case the outer JSON parses, but the inner text "{" doesn't. The result is
  // then an empty string, not an exception.
  it.each([
    ['no record', undefined, ''],
    ['no settings', {}, ''],
    ['unreadable settings', { offiaccountFollowUrl: '{"otherJson": "{"}' }, ''],
    [
      'settings as text',
      { offiaccountFollowUrl: '{"otherJson": "{\\"mallApiUrl\\": \\"https://m.example\\"}"}' },
      'https://m.example',
    ],
    [
      'settings as a record',
      { offiaccountFollowData: { otherJson: { mallApiUrl: 'https://m.example' } } },
      'https://m.example',
    ],
  ])("comes from the shop's record: %s", (_, shop, url) => {
    expect(getMallApiUrlByShopConfig(shop)).toBe(url)
  })

  // The page's scheme wins even over an explicit one: an http URL becomes https on an https page.
  // `protocol` includes the colon, as in `location`.
  it.each([
    ['//m.example/api', 'https:', 'https://m.example/api'],
    ['m.example/api', 'http:', 'http://m.example/api'],
    ['http://m.example/api', 'https:', 'https://m.example/api'],
  ])('has the scheme of the web app: %s', (url, protocol, expected) => {
    expect(mallUrlForPage(url, { protocol, hostname: 'shop.example' })).toBe(expected)
  })

  it("loads the shop's record first if it is missing", async () => {
    const shop = shopInfor
    shopInfor = {}
    // The assignment puts the record where the state reader finds it, and `Boolean` turns it into
    // the loader's result, true.
    setShopLoader(async () => Boolean((shopInfor = shop)))
    await mallPost('/admin/any')
    // Without a stored token a sign-in can come first, so the request is looked up as the last
    // call.
    expect(mall.calls.at(-1)?.path).toContain('/admin/any')
    // The loader isn't reset before each test, so it is replaced here to keep later tests from
    // loading this shop.
    setShopLoader(async () => false)
  })

  it('is required: nothing is sent for a shop without a mall', async () => {
    shopInfor = {}
    await expect(mallPost('/admin/any')).rejects.toMatchObject({ status: 0 })
    shopInfor = { offiaccountFollowData: { otherJson: {} } }
    await expect(mallPost('/admin/any')).rejects.toMatchObject({ reply: { msg: 'messages.notOffered' } })
    expect(mall.calls).toEqual([])
  })
})

// Columns: flags, number of requests sent, outcome. A write may have taken effect before its
// response was lost, so sending it again could carry it out twice. It fails with status 0 instead.
test.each([
  ['sends a read again', { read: true }, 2, 'second'],
  ['sends a write once', {}, 1, 0],
])('%s after a lost connection', async (_, flags, sent, outcome) => {
  mall.reply('/balance', { lost: true }, { body: { success: true, data: 'second' } })
  const result = await mallPost('/balance', {}, flags).then(
    ({ data }) => data,
    ({ status }) => status,
  )
  expect([mall.called('/balance').length, result]).toEqual([sent, outcome])
})

describe('the mall token', () => {
  // The token travels in the `authorization` response header, not in the body.
  const guest = (token: string) => ({ headers: { authorization: token }, body: { success: true, data: {} } })
  const record = { body: { success: true, data: { dataList: [{ id: 'M7' }] } } }

  it('is loaded for the member, replaced by newer ones and sent from then on', async () => {
    mall.reply(guestSignIn, guest('M1'))
    mall.reply(memberQuery, record)
    expect(await collectionUserToMallUser(anna)).toEqual({ id: 'M7' })
    const [signIn, query] = mall.calls
    expect(signIn.body.param).toEqual({ thirdParty: 5, thirdPartyId: 'A7', thirdPartyType: 'Plk' })
    // The sign-in itself goes out without a token, and the query right after it already carries
    // the new one.
    expect([signIn.headers.authorization, query.headers.authorization]).toEqual([undefined, 'M1'])

    mall.reply('/renew', { headers: { authorization: 'M2' } })
    await mallPost('/renew')
    await mallPost('/next')
    expect(mall.called('/next')[0].headers.authorization).toBe('M2')
  })

  it('is loaded again for the next member', async () => {
    mall.reply(guestSignIn, guest('M1'), guest('M2'))
    await collectionUserToMallUser(anna)
    localStorage.removeItem(tokenKey)
    endSession()
    await collectionUserToMallUser({ id: '8', memberCode: 'B8' })
    expect(mall.called(guestSignIn).map((call) => call.body.param.thirdPartyId)).toEqual(['A7', 'B8'])
    expect(mall.called(memberQuery)[1].headers.authorization).toBe('M2')
  })

  it('is not stored if the member has signed out before the response', async () => {
    // `meanwhile` ends the session while the sign-in is under way, so the token arrives for a
    // member who is no longer there.
    mall.reply(guestSignIn, { ...guest('M1'), meanwhile: () => endSession() })
    expect(await collectionUserToMallUser(anna)).toEqual({})
    expect(localStorage.getItem(tokenKey)).toBeNull()
  })

  it('is replaced after a 401, and the request is retried once', async () => {
    localStorage.setItem(tokenKey, 'OLD')
    mall.reply('/pay', { status: 401 })
    mall.reply(guestSignIn, guest('M2'))
    expect(await mallPost('/pay')).toMatchObject({ success: true })
    expect(mall.called('/pay').map((call) => call.headers.authorization)).toEqual(['OLD', 'M2'])

    // Both attempts get a 401, so the error reaches the caller and there is no third attempt. Two
    // calls from above and two here make four.
    mall.reply('/pay', { status: 401 }, { status: 401 })
    mall.reply(guestSignIn, guest('M3'))
    await expect(mallPost('/pay')).rejects.toMatchObject({ status: 401 })
    expect(mall.called('/pay')).toHaveLength(4)

    // A guest token must not pay for a member whose own session has ended.
    mall.reply('/pay', { status: 401 })
    mall.reply(memberQuery, { status: 401 })
    await expect(mallPost('/pay')).rejects.toMatchObject({ status: 401 })
    // One more `/pay` makes five, and the sign-ins stay at two: the failed member query stops the
    // renewal before a guest token is requested.
    expect([mall.called('/pay').length, mall.called(guestSignIn).length]).toEqual([5, 2])
  })

  it('is replaced once for several requests that fail together', async () => {
    localStorage.setItem(tokenKey, 'OLD')
    const paths = ['/a', '/b', '/c']
    paths.forEach((path) => mall.reply(path, { status: 401 }))
    mall.reply(guestSignIn, guest('M2'))
    await Promise.all(paths.map((path) => mallPost(path)))
    // The three failures share one renewal, and each request is then repeated with its token.
    expect([mall.called(guestSignIn).length, mall.called(memberQuery).length]).toEqual([1, 1])
    expect(paths.map((path) => mall.called(path).at(-1)?.headers.authorization)).toEqual(['M2', 'M2', 'M2'])
  })

  it('does not retry a request of a member who has signed out meanwhile', async () => {
    localStorage.setItem(tokenKey, 'OLD')
    mall.reply('/pay', { status: 401 })
    // The session changes during the renewal. A retry would carry out the former member's request
    // in the session of member 8.
    mall.reply(memberQuery, { meanwhile: () => startSession('8') })
    mall.reply(guestSignIn, guest('M2'))
    await expect(mallPost('/pay')).rejects.toBeInstanceOf(SessionChangedError)
    expect(mall.called('/pay')).toHaveLength(1)
  })

  it('blocks other requests while it loads, and drops them if the member changes', async () => {
    localStorage.setItem('h5-token', 'OF A')
    mall.reply(guestSignIn, { ...guest('M1'), meanwhile: () => startSession('8') }, guest('M2'))
    // Not awaited on purpose: the load must still be running when `/pay` is requested.
    void collectionUserToMallUser(anna)
    await expect(mallPost('/pay')).rejects.toBeInstanceOf(SessionChangedError)
    expect(mall.called('/pay')).toEqual([])
  })

  it('is requested again if its response was lost', async () => {
    mall.reply(guestSignIn, { lost: true }, guest('M1'))
    await expect(mallPost('/gold')).rejects.toMatchObject({ status: 0 })
    await mallPost('/gold')
    // The single entry shows that the first `/gold` never reached the server, because its token
    // was missing.
    expect(mall.called('/gold').map((call) => call.headers.authorization)).toEqual(['M1'])
  })

  it('is missing without an error message if the mall returns none', async () => {
    mall.reply(guestSignIn, { body: { success: true } })
    expect(await collectionUserToMallUser(anna)).toEqual({})
    expect([localStorage.getItem(tokenKey), toasts]).toEqual([null, []])
  })
})

describe('responses', () => {
  // With a stored token no sign-in precedes the request, so `mall.calls` holds just the calls
  // under test.
  beforeEach(() => localStorage.setItem(tokenKey, 'M1'))

  // Columns: reply, argument, expected toasts. Success depends on the field and its value: `code`
  // "1" and `status` "200" count as success, `code` 200 doesn't. Replies with an error still
  // resolve, so callers must check them.
  it.each([
    ['with an error show its message', { success: false, msg: 'X' }, {}, ['X']],
    [
      'with an error show nothing with `hideToastTip`',
      { success: false, msg: 'X' },
      { param: { hideToastTip: 1 } },
      [],
    ],
    ['with code 200 are errors', { code: 200, msg: 'X' }, {}, ['X']],
    ['with code "1" are successful', { code: '1', msg: 'X' }, {}, []],
    ['with status "200" are successful', { status: '200', msg: 'X' }, {}, []],
    [
      'with an internal error show its message',
      { success: false, msg: '内部服务错误' },
      {},
      ['内部服务错误'],
    ],
  ])('%s', async (_, body, argument, shown) => {
    mall.reply('/any', { body })
    expect(await mallPost('/any', argument, { read: true })).toMatchObject(body)
    expect(toasts).toEqual(shown)
  })

  it('are not requested again after a lost connection', async () => {
    mall.reply('/any', { lost: true })
    await expect(mallPost('/any')).rejects.toMatchObject({ status: 0 })
    expect(mall.calls).toHaveLength(1)
  })

  // Columns: language, `locale` header, title after conversion, title with `untransfer=true`. Only
  // zh-TW changes the text here, from 购车 to 購車. The language isn't reset between tests, so each
  // row sets its own.
  it.each([
    ['zh-TW', undefined, '購車', '购车'],
    ['zh-CN', undefined, '购车', '购车'],
    ['ja', 'jp', '购车', '购车'],
  ])('are converted to the script of %s', async (language, locale, converted, untouched) => {
    await changeLanguage(language)
    const reply = { body: { success: true, data: { title: '购车' } } }
    mall.reply('/goods', reply, reply)
    expect((await mallPost('/goods')).data.title).toBe(converted)
    expect((await mallPost('/goods?untransfer=true')).data.title).toBe(untouched)
    expect(mall.calls[0].headers.locale).toBe(locale)
  })
})
