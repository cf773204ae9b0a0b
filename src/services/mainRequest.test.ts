/*
 * Runs the real request module against two local servers: one plays the configured back end, the
 * other a foreign origin. Tests queue replies for a path, send requests and then compare the
 * recorded calls, the stored tokens, the toasts and the logged warnings. A reply's `meanwhile`
 * function runs while its request is under way, which is how sign-ins, sign-outs and renewed
 * tokens are made to collide with a response. Storage and the servers are reset before each test,
 * but the session is not, so tests that start or expire a session have to clean up after
 * themselves.
 */
import i18next from 'i18next'

import { $off, $on } from '@/base/events'
import {
  SessionChangedError,
  endSession,
  setSessionMember,
  sessionMemberId,
  startSession,
} from '@/base/session'
import { localStorage } from '@/base/storage'

import { requireTls } from './backendClient'
import { startTestBackend, type TestBackend } from './testBackend'
import { setVocabularyRequest } from './vocabulary'

/**
 * Types are erased, so naming the module here doesn't load it before its address has been set.
 */
type MainRequest = typeof import('./mainRequest')

/**
 * The configured back end, which may receive and renew tokens. A request without a queued reply
 * gets a successful one.
 */
let backend: TestBackend
/**
 * Has a different origin, so it must neither see nor set the member's tokens.
 */
let elsewhere: TestBackend
let main: MainRequest
let toasts: string[]
let warnings: string[]

/**
 * Registered once for all tests. It looks up `toasts` at each call, so it also fills the new array
 * that `beforeEach` assigns.
 */
const noteToast = (toast?: { text: string }) => toasts.push(toast!.text)

beforeAll(async () => {
  backend = await startTestBackend()
  elsewhere = await startTestBackend()
  process.env.EXPO_PUBLIC_SITE_ROOT = backend.url
  await i18next.init({ lng: 'en', showSupportNotice: false })
  // The back end's URL is read when the module is loaded, so it is set before.
  main = jest.requireActual<MainRequest>('./mainRequest')
  $on('PAGE_TOAST_SHOW', noteToast)
})

beforeEach(() => {
  backend.reset()
  elsewhere.reset()
  localStorage.clear()
  toasts = []
  warnings = []
  // Collects the warnings instead of printing them, with the parts of one call joined, so a test
  // can search everything that was logged.
  jest.spyOn(console, 'warn').mockImplementation((...parts) => void warnings.push(parts.join(' ')))
})

afterAll(() => {
  backend.stop()
  elsewhere.stop()
})

/**
 * The token is stored under two keys that have to stay in step. A missing one is `null`.
 */
const tokens = () => [localStorage.getItem('h5-token'), localStorage.getItem('h5-qz-token')]

describe('tokens', () => {
  it('are stored from a response and sent from then on', async () => {
    backend.reply('/login', {
      headers: { authorization: 'T1', openaccessjwt: 'J1' },
      body: { success: true },
    })
    // The token of the response header is also added to the reply, as `qzToken`.
    expect(await main.post('/login')).toEqual({ success: true, qzToken: 'T1' })
    expect(tokens()).toEqual(['T1', 'T1'])

    await main.post('/member-package/list', {})
    await main.post('/pages', {}, { headers: { hiddenToken: '1' } })
    // Skips the sign-in itself and keeps the two headers of the requests after it.
    const [, asMember, asVisitor] = backend.calls.map(({ headers }) => [
      headers.authorization,
      headers.hiddentoken,
    ])
    expect(asMember).toEqual(['T1', undefined])
    // `hiddenToken` is an instruction to the request module: it holds back the token and is itself
    // not sent.
    expect(asVisitor).toEqual([undefined, undefined])
    expect(backend.calls[1].headers.openaccessjwt).toBe('J1')
  })

  it('are neither sent to other origins nor accepted from them', async () => {
    localStorage.setItem('h5-token', 'T1')
    localStorage.setItem('openaccessjwt', 'J1')
    // A reply queued for "/" also answers longer paths, such as the one requested next.
    elsewhere.reply('/', { headers: { authorization: 'STOLEN', openaccessjwt: 'STOLEN' } })
    await main.get(`${elsewhere.url}/api/mall/item`)
    expect(elsewhere.calls[0].headers).not.toHaveProperty('authorization')
    expect(elsewhere.calls[0].headers).not.toHaveProperty('openaccessjwt')
    // The second token is `null` because only the first was stored above; "STOLEN" must not appear
    // in any of the three places.
    expect([...tokens(), localStorage.getItem('openaccessjwt')]).toEqual(['T1', null, 'J1'])
  })

  // The flag tells whether the address must be refused. The second row covers a scheme in capitals
  // and a host that merely starts with "localhost"; unencrypted requests are accepted only for
  // localhost itself.
  it.each([
    ['http://shop.example/api', true],
    ['HTTP://localhost.shop.example/api', true],
    ['https://shop.example/api', false],
    ['http://localhost:8080/api', false],
  ])('are sent encrypted on native: %s', (address, isRefused) => {
    const send = () => requireTls(address, false)
    if (isRefused) expect(send).toThrow()
    else expect(send).not.toThrow()
  })

  it.each([
    ['has replaced the member', () => {}],
    ['has replaced the member after a sign-out', () => endSession({ isExpired: true })],
  ])('are not sent if another tab %s', async (_, signOut) => {
    startSession('A')
    signOut()
    // Writes to the storage directly, as another tab would, so this tab's session still belongs to
    // A, or to nobody after the sign-out. Sending now would mix two members, so the request must
    // fail before it reaches the back end.
    localStorage.setItem('uid', 'B')
    await expect(main.post('/order')).rejects.toBeInstanceOf(SessionChangedError)
    expect(backend.calls).toEqual([])
    endSession()
  })

  // Here the other tab acts only after the request has left. The request still resolves, but its
  // token belongs to A and would otherwise end up in the storage of B or of a visitor.
  it.each([
    ['another member', () => localStorage.setItem('uid', 'B')],
    ['nobody', () => localStorage.removeItem('uid')],
  ])('are not stored from a response if another tab has signed in %s meanwhile', async (_, meanwhile) => {
    startSession('A')
    backend.reply('/orders', { meanwhile, headers: { authorization: 'OF A' } })
    await main.post('/orders')
    expect(tokens()).toEqual([null, null])
    endSession()
  })

  it('are not restored by a response that arrives after the sign-out', async () => {
    backend.reply('/slow', { meanwhile: () => endSession(), headers: { authorization: 'T2' } })
    await main.post('/slow')
    expect(tokens()).toEqual([null, null])
  })
})

describe('lost connections', () => {
  const lost = { lost: true }
  const badGateway = { status: 502 }
  const good = { body: { success: true, data: 'second' } }

  // The columns are: whether it is a read, the queued replies, the number of requests expected,
  // and the outcome, which is `data` on success or the error's status. Status 0 stands for a lost
  // response. In the third row, a 502 is followed by a 500: two requests are sent, and the caller
  // gets 502.
  it.each([
    ['retries a read', true, [lost, good], 2, 'second'],
    ['retries a read after 502', true, [badGateway, good], 2, 'second'],
    ['rejects with the first error if the retry fails, too', true, [badGateway, { status: 500 }], 2, 502],
    ['does not retry a write', false, [lost, good], 1, 0],
    ['does not retry a write after 502', false, [badGateway, good], 1, 502],
    ['does not retry a read after 504: the server is slow', true, [{ status: 504 }, good], 1, 504],
    ['does not retry a read after 404', true, [{ status: 404 }, good], 1, 404],
    ['treats the HTML page of a proxy as a lost response', true, [{ body: '<html>' }, good], 2, 'second'],
    ['also for a write', false, [{ body: '<html>' }, good], 1, 0],
    ['treats incomplete JSON as a lost response', false, [{ body: '{"success": true, "da' }, good], 1, 0],
    ['treats an empty body as a lost response', false, [{ body: '' }, good], 1, 0],
    ['treats a list as a lost response', false, [{ body: [{ success: true }] }, good], 1, 0],
  ])('%s', async (_, read, replies, sent, outcome) => {
    backend.reply('/order', ...replies)
    // Turns success and failure into one value, so that a single comparison covers both.
    const result = await main.post('/order', {}, { read }).then(
      (reply) => reply.data,
      (failure) => failure.status,
    )
    expect([backend.calls.length, result]).toEqual([sent, outcome])
  })
})

// The last two columns are the outcomes for a read and for a write. They differ where the reply is
// ambiguous: with status 200 and code 0, a read succeeds and a write fails. A reply with no sign
// of success or failure leaves `success` undefined for a read, while a write is rejected like a
// lost response.
it.each([
  ['code 1', { code: 1 }, true, true],
  ['code 200', { code: 200, msg: 'done' }, true, true],
  ['the message "success"', { msg: 'success' }, true, true],
  ['status 300', { status: 300 }, true, true],
  ['status 200 with a message', { status: 200, msg: 'done' }, true, true],
  ['status 200 with an error code, which is an error for writes', { status: 200, code: 0 }, true, false],
  ['status "SUCCESS" with another code', { status: 'SUCCESS', code: 0 }, true, true],
  ['another code', { code: 0, msg: 'X' }, false, false],
  ['nothing', { data: 1 }, undefined, 'lost'],
])('sets `success` from %s', async (_, body, read, written) => {
  // Queued twice, because the same body answers first the read and then the write.
  backend.reply('/any', { body }, { body })
  const outcome = (answer: Promise<any>) =>
    answer.then(
      (reply) => reply.success,
      ({ status }) => status === 0 && 'lost',
    )
  expect(await outcome(main.post('/any', {}, { read: true }))).toBe(read)
  expect(await outcome(main.post('/any'))).toBe(written)
})

it('removes `null` fields and formats timestamps in milliseconds', async () => {
  // Built from local time, so the expected text is the same in every time zone. Months count from
  // 0, so 4 is May.
  const payTime = new Date(2026, 4, 1, 9, 30).getTime()
  // Far too large for a present-day time in milliseconds, so it must stay a number.
  const updateTime = 20260501093000000
  const data = { total: 0, list: [{ id: 1, payTime, updateTime, size: { width: null, height: 0 } }, null] }
  backend.reply('/list', { body: { success: true, msg: null, data } })
  // The strict comparison also fails if a removed field is still there as `undefined`. Zeros are
  // kept, and so is the `null` in the list, since only fields are removed.
  expect(await main.post('/list')).toStrictEqual({
    success: true,
    data: {
      total: 0,
      list: [{ id: 1, payTime: '2026-05-01 09:30:00', updateTime, size: { height: 0 } }, null],
    },
  })
})

// The last column is the member who signs in while the request is under way. For B, even the
// status 500 is replaced by `SessionChangedError`, so code that waits for A's answer can't act on
// it in B's session. For A, the answer is still valid and is delivered.
it.each([
  ['a read', { read: true }, {}, 'B'],
  ['a write', {}, {}, 'B'],
  ['a failed write', {}, { status: 500 }, 'B'],
  ['a write, if the same member has signed in again', {}, {}, 'A'],
])('drops responses after another member has signed in: %s', async (_, settings, reply, next) => {
  startSession('A')
  localStorage.setItem('h5-token', 'OF A')
  backend.reply('/balance', { ...reply, meanwhile: () => startSession(next) })
  const answer = main.post('/balance', {}, settings)
  if (next === 'A') await expect(answer).resolves.toMatchObject({ success: true })
  else await expect(answer).rejects.toBeInstanceOf(SessionChangedError)
  endSession()
})

it.each([['AB'], ['BA']])(
  'signs in the account that was submitted last, whichever response arrives first: %s',
  async (order) => {
    // Holds one function per account that lets its sign-in continue, so the test controls the
    // order in which they finish.
    const confirmations: Record<string, () => void> = {}
    const signIn = (id: string) => {
      const confirmSession = () => new Promise<boolean>((answer) => (confirmations[id] = () => answer(true)))
      const headers = { authorization: `OF ${id}` }
      backend.reply(`/login/${id}`, { headers, body: { success: true, data: { id } } })
      // The overtaken sign-in may be rejected before the loop awaits it. Catching the error here
      // keeps that from becoming an unhandled rejection.
      return main.post(`/login/${id}`, {}, { signsIn: true, confirmSession }).catch((error: unknown) => error)
    }
    // A is submitted first and B second, in both runs.
    const signIns: Record<string, Promise<unknown>> = { A: signIn('A'), B: signIn('B') }
    // Waits until both sign-ins have asked for confirmation. Otherwise the loop could call a
    // function that doesn't exist yet.
    while (!confirmations.A || !confirmations.B) await new Promise((resolve) => setTimeout(resolve, 5))
    for (const id of order) {
      confirmations[id]()
      await signIns[id]
    }
    // With "BA", A finishes last but was submitted first, so it must not replace B's session or
    // tokens.
    expect([sessionMemberId(), ...tokens()]).toEqual(['B', 'OF B', 'OF B'])
    endSession()
  },
)

it('does not retry a read for a member who has signed out', async () => {
  // A lost read is normally sent again, but the second request would run in B's session.
  backend.reply('/orders', { lost: true, meanwhile: () => startSession('B') })
  await expect(main.post('/orders', {}, { read: true })).rejects.toMatchObject({ status: 0 })
  expect(backend.calls).toHaveLength(1)
})

describe('an expired session', () => {
  const memberQuery = '/portal/user/queryCurrentUser?untransfer=true'
  const ended = jest.fn()
  beforeAll(() => void $on('user-logout', ended))
  afterAll(() => {
    $off('user-logout', ended)
    // Ends a session in the ordinary way, without `isExpired`, so that later tests don't begin
    // with an expired one.
    setSessionMember(7)
    endSession()
  })
  beforeEach(() => {
    ended.mockClear()
    localStorage.setItem('h5-token', 'OLD')
    localStorage.setItem('mall-app-token', 'M')
  })

  // The columns are the path, the number of "user-logout" events and the two tokens left. A 401
  // proves that the session is over only when it answers the member query.
  it.each([
    ['ends when the member query returns 401', memberQuery, 1, [null, null]],
    ['continues when another request returns 401', '/member-package/list', 0, ['OLD', 'M']],
  ])('%s', async (_, path, events, left) => {
    backend.reply(path, { status: 401 })
    await expect(main.post(path)).rejects.toMatchObject({ status: 401 })
    expect(ended).toHaveBeenCalledTimes(events)
    expect([localStorage.getItem('h5-token'), localStorage.getItem('mall-app-token')]).toEqual(left)
  })

  it.each([
    ['a member query', () => main.post(memberQuery)],
    ['a payment', () => main.post('/pay')],
    ['a plain request', () => main.appGet('/parcel')],
  ])(
    'does not end if another response has renewed the token meanwhile: %s is retried once',
    async (_, send) => {
      const wanted = jest.fn()
      $on('sign-in-wanted', wanted)
      const renew = (token: string) => () => localStorage.setItem('h5-token', token)
      // Each refusal stores a newer token before it arrives, as a parallel response would.
      const refusals = ['SECOND', 'THIRD'].map((token) => ({ status: 401, meanwhile: renew(token) }))
      backend.reply('/', refusals[0])
      await expect(send()).resolves.toMatchObject({ success: true })
      // The first request carried the old token and was refused, and the retry picked up the one
      // stored meanwhile. Neither a sign-out nor a sign-in prompt may follow.
      expect(backend.calls.map(({ headers }) => headers.authorization)).toEqual(['OLD', 'SECOND'])
      expect([ended, wanted].map(({ mock }) => mock.calls.length)).toEqual([0, 0])

      // Second round: the request with "SECOND" is refused while "THIRD" is stored, and the retry
      // is refused as well. It must then give up, which makes four requests in all, two per round.
      backend.reply('/', refusals[1], { status: 401 })
      await expect(send()).rejects.toMatchObject({ status: 401 })
      expect(backend.calls).toHaveLength(4)
      $off('sign-in-wanted', wanted)
    },
  )

  // The stored token has changed here, too, but because B signed in. A retry would charge B for a
  // payment that B didn't make.
  it('does not retry a request for the next member', async () => {
    const signIn = () => {
      startSession('B')
      localStorage.setItem('h5-token', 'OF B')
    }
    backend.reply('/pay', { status: 401, meanwhile: signIn })
    await expect(main.post('/pay')).rejects.toBeInstanceOf(SessionChangedError)
    expect(backend.calls).toHaveLength(1)
    endSession()
  })
})

describe('error responses', () => {
  // The columns are the reply, the request's argument and the toasts expected. The type of the
  // code matters: the number 1 means success, but the text "1" is an error, whereas the text "200"
  // means success.
  it.each([
    ['show their message', { success: false, msg: 'X' }, {}, ['X']],
    ['show their message despite status 200', { success: false, status: 200, msg: 'X' }, {}, ['X']],
    ['show nothing with `hideToastTip`', { success: false, msg: 'X' }, { param: { hideToastTip: 1 } }, []],
    ['show nothing if the code means success', { code: '200', msg: 'X' }, {}, []],
    ['treat the code "1" as an error', { code: '1', msg: 'X' }, {}, ['X']],
    ['show nothing for internal errors of the back end', { success: false, msg: '内部服务错误' }, {}, []],
  ])('%s, and resolve', async (_, body, argument, shown) => {
    backend.reply('/any', { body })
    expect(await main.post('/any', argument)).toMatchObject(body)
    expect(toasts).toEqual(shown)
    await main.post('/any', argument, { quiet: true })
    expect(toasts).toEqual(shown)
  })

  it('of plain requests differ from lost connections', async () => {
    // The replies are used up in order: the first request gets the 401 with its body, the second
    // loses its connection. Callers tell them apart by `status`, and only the first has a `reply`.
    backend.reply('/parcel', { status: 401, body: { msg: '请先登录' } }, { lost: true })
    const expectedError = { name: 'RequestError', status: 401, reply: { msg: '请先登录' } }
    await expect(main.appGet('/parcel')).rejects.toMatchObject(expectedError)
    await expect(main.appGet('/parcel')).rejects.toMatchObject({ name: 'RequestError', status: 0 })
  })

  it('wait for the translations of their message', async () => {
    let finishLoading = () => {}
    // Stays pending until `finishLoading` is called, like translations that are still loading.
    setVocabularyRequest(new Promise<void>((resolve) => (finishLoading = resolve)))
    backend.reply('/any', { body: { success: false, msg: 'X' } })
    let reply: unknown
    const answer = main.post('/any').then((one) => (reply = one))
    while (!backend.calls.length) await new Promise((resolve) => setTimeout(resolve, 5))
    // The back end has received the request by now. The pause gives the response time to be
    // handled, so that the next check proves it is being held back and not just late.
    await new Promise((resolve) => setTimeout(resolve, 50))
    expect([reply, toasts]).toEqual([undefined, []])
    finishLoading()
    await answer
    expect(toasts).toEqual(['X'])
  })

  it('after an expired session lead to the sign-in prompt', async () => {
    setSessionMember(7)
    endSession({ isExpired: true })
    const errorReply = { body: { success: false, msg: 'X' } }
    // One reply for each of the four requests below: a read, a write and the two that visitors may
    // send.
    backend.reply('/', errorReply, errorReply, errorReply, errorReply)
    // The back end answers with status 200 and an ordinary error, yet the request is rejected as
    // 401 and shows no toast, because signing in comes first.
    for (const read of [true, false])
      await expect(main.post('/any', {}, { read })).rejects.toMatchObject({ status: 401 })
    expect(toasts).toEqual([])
    // Visitors may send these requests, so their errors don't mean that the member must sign in.
    await main.post('/portal/auth/sendSmsCode')
    await main.post('/portal/wechat/oauth2/loginByApp', {}, { signsIn: true })
    expect(toasts).toEqual(['X', 'X'])
    setSessionMember(7)
    endSession()
  })

  it('of status 500 show a message, and no secrets are logged', async () => {
    // The secret is placed in the response, the storage, the query and the request body, so a leak
    // from any of them would show up in the warnings.
    backend.reply('/login', { status: 500, body: { token: 'SECRET' } })
    localStorage.setItem('h5-token', 'SECRET')
    await expect(main.post('/login?code=SECRET', { password: 'SECRET' })).rejects.toMatchObject({
      status: 500,
    })
    expect(toasts).toHaveLength(1)
    // Proves that the failure was logged at all, without the query. If nothing were logged, the
    // next check would pass without testing anything.
    expect(warnings.join()).toContain('/login failed: 500')
    expect(warnings.join()).not.toContain('SECRET')
  })
})
