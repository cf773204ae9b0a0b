import i18next from 'i18next'

import { $on } from '@/base/events'
import { memberStorage } from '@/base/memberStorage'
import { localStorage } from '@/base/storage'
import { invalidateCache } from '@/services/requestCache'
import { startTestBackend, type TestBackend } from '@/services/testBackend'

let backend: TestBackend
let main: typeof import('./store')
let user: typeof import('./user')
let app: typeof import('./app')
let likes: typeof import('./userLike')
let events: string[]

beforeAll(async () => {
  backend = await startTestBackend()
  process.env.EXPO_PUBLIC_SITE_ROOT = backend.url
  await i18next.init({ lng: 'zh-CN', showSupportNotice: false })
  // The back end's URL is read when the modules are loaded, so it is set before.
  main = jest.requireActual('./store')
  user = jest.requireActual('./user')
  app = jest.requireActual('./app')
  likes = jest.requireActual('./userLike')
  for (const name of ['userInitSuccess', 'user-logouted', 'refresh-qz-token'] as const)
    $on(name, () => events.push(name))
})

beforeEach(() => {
  events = []
  backend.reset()
  jest.spyOn(console, 'warn').mockImplementation(() => {})
})

afterAll(() => backend.stop())

const anna = {
  id: 1,
  memberCode: 'A1',
  email: 'anna@example.com',
  nickname: 'Anna',
  extendList: [{ thirdParty: 5, jwtToken: 'secret of Anna' }],
  mallUserInfo: { id: 11 },
}
const ben = { id: 2, memberCode: 'B2', nickname: 'Ben' }

async function signIn(member: { id: number }) {
  const headers = { authorization: `token of ${member.id}` }
  backend.reply('/auth/login', { headers, body: { success: true, data: { id: member.id } } })
  backend.reply('/queryCurrentUser', { body: { success: true, data: { dataList: [member] } } })
  await main.store.dispatch(user.login({ username: ' name ', password: 'pass' })).unwrap()
}

describe('a member who signs in', () => {
  it('replaces all data of the former member', async () => {
    await signIn(anna)
    expect(backend.called('/auth/login')[0].body).toContain('username=name&')
    expect(main.getStore().user).toMatchObject({ ...anna, token: 'token of 1', initSuccess: true })
    expect(localStorage.getItem('JWT-Authorization')).toBe('secret of Anna')

    await signIn(ben)
    const { user: member } = main.getStore()
    expect(member).toMatchObject({ ...ben, token: 'token of 2', extendList: [] })
    expect([member.qebUserData, member.mallUserInfo]).toEqual([{ memberCode: 'B2' }, {}])
    expect(member).not.toHaveProperty('email')
    expect(localStorage.getItem('JWT-Authorization')).toBeNull()
    expect(events).toEqual(['userInitSuccess'])
  })

  it('is signed out when the session expires, and all their stored data are removed', async () => {
    await signIn(anna)
    main.store.dispatch(likes.setUserLikes({ memberCode: 'A1', likeTypes: 'Tea' }))
    localStorage.setItem('openaccessjwt', 'J')
    events = []
    backend.reply('/queryCurrentUser', { status: 401 })
    invalidateCache()
    await main.store.dispatch(user.getInfo())

    expect(main.getStore().user).toEqual(user.initUserState)
    expect(main.getStore().userLike.userLikeInfo).toBeNull()
    const keys = [
      'h5-token',
      'h5-qz-token',
      'mall-app-token',
      'openaccessjwt',
      'JWT-Authorization',
      'uid',
      'ucode',
    ]
    expect(keys.filter((key) => localStorage.getItem(key))).toEqual([])
    expect(events).toEqual(['user-logouted', 'refresh-qz-token'])
  })
})

describe('a response', () => {
  const tokens = () =>
    ['h5-token', 'h5-qz-token', 'mall-app-token'].filter((key) => localStorage.getItem(key))

  it('that arrives after a sign-out does not restore the member', async () => {
    await signIn(anna)
    invalidateCache()
    backend.reply('/queryCurrentUser', {
      meanwhile: () => main.store.dispatch(user.clearUser()),
      headers: { authorization: 'renewed' },
      body: { success: true, data: { dataList: [anna] } },
    })
    await main.store.dispatch(user.getInfo())
    expect([main.getStore().user.id, tokens()]).toEqual(['', []])
  })

  it.each([
    ['two errors', [{ status: 500 }, { status: 500 }], { status: 500 }],
    ['a response without a record', [{ body: { success: true, data: {} } }], {}],
  ])('that does not identify the member undoes the sign-in: %s', async (_, replies, error) => {
    memberStorage.setItem('draft', 'typed')
    backend.reply('/auth/login', {
      headers: { authorization: 'T' },
      body: { success: true, data: { id: 1 } },
    })
    for (const reply of replies) backend.reply('/queryCurrentUser', reply)
    const outcome = main.store.dispatch(user.login({ username: 'name', password: 'pass' })).unwrap()
    await expect(outcome).rejects.toMatchObject(error)
    expect([main.getStore().user.id, tokens()]).toEqual(['', []])
    // The next sign-in restores the member's draft.
    expect(localStorage.getItem('draft')).toBeNull()
    await signIn(anna)
    expect(localStorage.getItem('draft')).toBe('typed')
    main.store.dispatch(user.clearUser())
  })

  it('stores the member and their interests at the same time', async () => {
    const shown: unknown[] = []
    const stop = main.store.subscribe(() => {
      const { user: member, userLike } = main.getStore()
      if (member.id) shown.push(userLike.userLikeInfo?.likeTypes)
    })
    backend.reply('/userLikes/find', {
      body: { success: true, data: { memberCode: 'A1', likeTypes: 'Tea' } },
    })
    await signIn(anna)
    stop()
    expect([...new Set(shown)]).toEqual(['Tea'])
  })
})

test('the display currency is the one that the member has selected, or the shop’s by default', () => {
  const currency = () => {
    const { selectedCurrencyCode, selectedCurrencySymbol } = main.getStore().app
    return [selectedCurrencyCode, selectedCurrencySymbol, localStorage.getItem('selected_currency_code')]
  }
  main.store.dispatch(app.setShopInfor({ defaultCurrencyCode: 'TWD' }))
  expect(currency()).toEqual(['TWD', 'NT$', 'TWD'])
  main.store.dispatch(app.setSelectedCurrencyCode('AUD'))
  main.store.dispatch(app.setShopInfor({ defaultCurrencyCode: 'JPY' }))
  expect(currency()).toEqual(['AUD', 'AUD', 'AUD'])
  main.store.dispatch(app.setSelectedCurrencyCode(undefined))
  expect(currency()).toEqual([null, null, null])
})

test.each([
  ['creates the first interest', { success: false, data: { error: '未找到用户喜欢数据' } }, '/create', 'Tea'],
  [
    'inserts a new interest at the front',
    { success: true, data: { likeTypes: 'A, ,B,' } },
    '/update',
    'Tea,A,B',
  ],
  [
    'drops the eleventh interest',
    { success: true, data: { likeTypes: 'a,b,c,d,e,f,g,h,i,j' } },
    '/update',
    'Tea,a,b,c,d,e,f,g,h,i',
  ],
  ['ignores a known interest', { success: true, data: { likeTypes: 'A,Tea' } }, '', undefined],
])('opening goods adds their category to the interests: %s', async (_, body, path, likeTypes) => {
  backend.reply('/userLikes/find', { body })
  await main.store.dispatch(likes.addCategoryToUserLikes({ memberCode: 'A1', categoryName: 'Tea' }))
  const written = backend.calls.filter((call) => /update|create/.test(call.path))
  expect(written.map((call) => call.body.likeTypes)).toEqual(likeTypes ? [likeTypes] : [])
  if (path) expect(written[0].path).toContain(path)
})
