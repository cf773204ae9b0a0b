import { changeLanguage, init } from 'i18next'

import { $on } from '@/base/events'
import { endSession, SessionChangedError, startSession } from '@/base/session'
import { localStorage } from '@/base/storage'
import type { AppState } from '@/config/stateTypes'

import { setShopLoader, setStateReader } from './state'
import { startTestBackend, type TestBackend } from './testBackend'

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
  // The address of the main back end, which this one plays too, is read when these load.
  process.env.EXPO_PUBLIC_SITE_ROOT = mall.url
  ;({ getMallApiUrlByShopConfig, mallUrlForPage, mallPost, collectionUserToMallUser } =
    jest.requireActual<MallRequest>('./mallRequest'))
  await init({ lng: 'zh-CN', showSupportNotice: false })
  setStateReader(() => ({ app: { shopInfor, config: {} }, user: anna }) as unknown as AppState)
  $on('PAGE_TOAST_SHOW', (toast) => toasts.push(toast!.text))
})

beforeEach(() => {
  mall.reset()
  localStorage.clear()
  endSession()
  shopInfor = {
    offiaccountFollowUrl: JSON.stringify({ otherJson: JSON.stringify({ mallApiUrl: mall.url }) }),
  }
  toasts = []
  jest.spyOn(console, 'warn').mockImplementation(() => {})
})

afterAll(() => mall.stop())

describe('the address of the mall', () => {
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
  ])('comes from the shop: %s', (_, shop, url) => {
    expect(getMallApiUrlByShopConfig(shop)).toBe(url)
  })

  it.each([
    ['//m.example/api', 'https:', 'https://m.example/api'],
    ['m.example/api', 'http:', 'http://m.example/api'],
    ['http://m.example/api', 'https:', 'https://m.example/api'],
  ])('takes the scheme of the page: %s', (url, protocol, expected) => {
    expect(mallUrlForPage(url, { protocol, hostname: 'shop.example' })).toBe(expected)
  })

  it('is known once the shop is, which is asked for where the start has not brought it', async () => {
    const shop = shopInfor
    shopInfor = {}
    setShopLoader(async () => Boolean((shopInfor = shop)))
    await mallPost('/admin/any')
    expect(mall.calls.at(-1)?.path).toContain('/admin/any')
    setShopLoader(async () => false)
  })

  it('is needed: without a mall nothing is sent anywhere', async () => {
    shopInfor = {}
    await expect(mallPost('/admin/any')).rejects.toMatchObject({ status: 0 })
    shopInfor = { offiaccountFollowData: { otherJson: {} } }
    await expect(mallPost('/admin/any')).rejects.toMatchObject({ reply: { msg: 'messages.notOffered' } })
    expect(mall.calls).toEqual([])
  })
})

describe('the mall token', () => {
  const guest = (token: string) => ({ headers: { authorization: token }, body: { success: true, data: {} } })
  const record = { body: { success: true, data: { dataList: [{ id: 'M7' }] } } }

  it('is fetched for the member, renewed by replies and sent from then on', async () => {
    mall.reply(guestSignIn, guest('M1'))
    mall.reply(memberQuery, record)
    expect(await collectionUserToMallUser(anna)).toEqual({ id: 'M7' })
    const [signIn, query] = mall.calls
    expect(signIn.body.param).toEqual({ thirdParty: 5, thirdPartyId: 'A7', thirdPartyType: 'Plk' })
    expect([signIn.headers.authorization, query.headers.authorization]).toEqual([undefined, 'M1'])

    mall.reply('/renew', { headers: { authorization: 'M2' } })
    await mallPost('/renew')
    await mallPost('/next')
    expect(mall.called('/next')[0].headers.authorization).toBe('M2')
  })

  it('is fetched anew for the next member, however soon they sign in', async () => {
    mall.reply(guestSignIn, guest('M1'), guest('M2'))
    await collectionUserToMallUser(anna)
    localStorage.removeItem(tokenKey)
    endSession()
    await collectionUserToMallUser({ id: '8', memberCode: 'B8' })
    expect(mall.called(guestSignIn).map((call) => call.body.param.thirdPartyId)).toEqual(['A7', 'B8'])
    expect(mall.called(memberQuery)[1].headers.authorization).toBe('M2')
  })

  it('does not come back with a reply to a member who has signed out', async () => {
    mall.reply(guestSignIn, { ...guest('M1'), meanwhile: () => endSession() })
    expect(await collectionUserToMallUser(anna)).toEqual({})
    expect(localStorage.getItem(tokenKey)).toBeNull()
  })

  it('is replaced when the mall refuses it, and the refused call is sent again, once', async () => {
    localStorage.setItem(tokenKey, 'OLD')
    mall.reply('/pay', { status: 401 })
    mall.reply(guestSignIn, guest('M2'))
    expect(await mallPost('/pay')).toMatchObject({ success: true })
    expect(mall.called('/pay').map((call) => call.headers.authorization)).toEqual(['OLD', 'M2'])

    mall.reply('/pay', { status: 401 }, { status: 401 })
    mall.reply(guestSignIn, guest('M3'))
    await expect(mallPost('/pay')).rejects.toMatchObject({ status: 401 })
    expect(mall.called('/pay')).toHaveLength(4)

    // Whose own session has ended buys nothing with a guest's token.
    mall.reply('/pay', { status: 401 })
    mall.reply(memberQuery, { status: 401 })
    await expect(mallPost('/pay')).rejects.toMatchObject({ status: 401 })
    expect([mall.called('/pay').length, mall.called(guestSignIn).length]).toEqual([5, 2])
  })

  it('is replaced once for all the calls that the mall refuses together', async () => {
    localStorage.setItem(tokenKey, 'OLD')
    const paths = ['/a', '/b', '/c']
    paths.forEach((path) => mall.reply(path, { status: 401 }))
    mall.reply(guestSignIn, guest('M2'))
    await Promise.all(paths.map((path) => mallPost(path)))
    expect([mall.called(guestSignIn).length, mall.called(memberQuery).length]).toEqual([1, 1])
    expect(paths.map((path) => mall.called(path).at(-1)?.headers.authorization)).toEqual(['M2', 'M2', 'M2'])
  })

  it('does not take along what was sent for a member who has signed out meanwhile', async () => {
    localStorage.setItem(tokenKey, 'OLD')
    mall.reply('/pay', { status: 401 })
    mall.reply(memberQuery, { meanwhile: () => startSession('8') })
    mall.reply(guestSignIn, guest('M2'))
    await expect(mallPost('/pay')).rejects.toBeInstanceOf(SessionChangedError)
    expect(mall.called('/pay')).toHaveLength(1)
  })

  it('on its way holds nothing back until another member is there', async () => {
    localStorage.setItem('h5-token', 'OF A')
    mall.reply(guestSignIn, { ...guest('M1'), meanwhile: () => startSession('8') }, guest('M2'))
    void collectionUserToMallUser(anna)
    await expect(mallPost('/pay')).rejects.toBeInstanceOf(SessionChangedError)
    expect(mall.called('/pay')).toEqual([])
  })

  it('is asked for again when the first answer was lost', async () => {
    mall.reply(guestSignIn, { lost: true }, guest('M1'))
    await expect(mallPost('/gold')).rejects.toMatchObject({ status: 0 })
    await mallPost('/gold')
    expect(mall.called('/gold').map((call) => call.headers.authorization)).toEqual(['M1'])
  })

  it('leaves the mall user empty, without a word, when the mall gives none', async () => {
    mall.reply(guestSignIn, { body: { success: true } })
    expect(await collectionUserToMallUser(anna)).toEqual({})
    expect([localStorage.getItem(tokenKey), toasts]).toEqual([null, []])
  })
})

describe('replies', () => {
  beforeEach(() => localStorage.setItem(tokenKey, 'M1'))

  it.each([
    ['toasts a refusal', { success: false, msg: 'X' }, {}, ['X']],
    [
      'leaves a refusal to a caller who asks for it',
      { success: false, msg: 'X' },
      { param: { hideToastTip: 1 } },
      [],
    ],
    ['takes code 200 for a refusal', { code: 200, msg: 'X' }, {}, ['X']],
    ['takes code 1 as text for a success', { code: '1', msg: 'X' }, {}, []],
    ['takes status 200 as text for a success', { status: '200', msg: 'X' }, {}, []],
    [
      'toasts an inner failure of the back end',
      { success: false, msg: '内部服务错误' },
      {},
      ['内部服务错误'],
    ],
  ])('%s', async (_, body, argument, shown) => {
    mall.reply('/any', { body })
    expect(await mallPost('/any', argument, { read: true })).toMatchObject(body)
    expect(toasts).toEqual(shown)
  })

  it('sends a call once, even when the connection is lost', async () => {
    mall.reply('/any', { lost: true })
    await expect(mallPost('/any')).rejects.toMatchObject({ status: 0 })
    expect(mall.calls).toHaveLength(1)
  })

  it.each([
    ['zh-TW', undefined, '購車', '购车'],
    ['zh-CN', undefined, '购车', '购车'],
    ['ja', 'jp', '购车', '购车'],
  ])('come in the script of %s', async (language, locale, converted, untouched) => {
    await changeLanguage(language)
    const reply = { body: { success: true, data: { title: '购车' } } }
    mall.reply('/goods', reply, reply)
    expect((await mallPost('/goods')).data.title).toBe(converted)
    expect((await mallPost('/goods?untransfer=true')).data.title).toBe(untouched)
    expect(mall.calls[0].headers.locale).toBe(locale)
  })
})
