/*
 * Exercises the page model hook together with the app's store, sessions and events, while the
 * services, messages and language are mocked. A typical test signs a member in, opens a page,
 * starts a load inside `act` and compares the resulting model with the expected figures. The store
 * and the mocks are shared by the tests, so `beforeEach` brings user, shop and currencies back to
 * a known state. Some replies are held back in a promise, to change the order in which sign-ins,
 * requests and responses take effect.
 */
import { act, renderHook } from '@testing-library/react-native'
import type { ReactNode } from 'react'
import { Provider } from 'react-redux'

import { $emit } from '@/base/events'
import { startSession } from '@/base/session'
import { localStorage } from '@/base/storage'
import { tokenKey } from '@/config/site'
import { mainApi } from '@/services/mainApi'
import { mallApi } from '@/services/mallApi'
import { collectionUserToMallUser } from '@/services/mallRequest'
import { setCurrencyList, setSelectedCurrencyCode, setShopInfor } from '@/store/app'
import { store } from '@/store/store'
import { clearUser, getInfo } from '@/store/user'
import { showActionSheet, showAlert } from '@/utils/messages'
import { navigationService } from '@/utils/navigationService'

import { withConvertedBalance } from './pageModel'
import { usePageBind } from './usePageBind'

// Texts are replaced by their keys, so a test can compare a title with `prompt.systemTip`,
// whatever the translations say.
jest.mock('@/i18n/language', () => ({ $t: (key: string) => key, currentLanguage: () => 'en' }))
jest.mock('@/utils/messages', () => ({
  showAlert: jest.fn(),
  showToast: jest.fn(),
  showActionSheet: jest.fn(),
}))
// A bare `jest.fn()` returns `undefined`, so a test has to set the replies for the figures that it
// expects.
jest.mock('@/services/mainApi', () => ({
  mainApi: { queryIndexInfoByH5: jest.fn(), getUserInfo: jest.fn() },
}))
jest.mock('@/services/mallRequest', () => ({ collectionUserToMallUser: jest.fn() }))
jest.mock('@/services/mallApi', () => ({
  mallApi: {
    queryByUserId: jest.fn(),
    queryProfit: jest.fn(),
    queryInitUserLevelTask: jest.fn(),
    queryMemberLevel: jest.fn(),
    queryLevelTaskDetailList: jest.fn(),
    queryOrderStatistics: jest.fn(),
  },
}))

/**
 * The coupon part has failed but still carries a total of 9, which must not be shown: the expected
 * count is 0. The package quantities 2 and 5 come back as `waitInboundNum` and `arrived`. `GOLD`
 * equals the group code that `signIn` gives the member, which leads to the name `Gold member`.
 */
const summary = {
  queryCurrentUserFundInfo: { id: 1, fundBalance: 1000 },
  queryCurrentUserCouponInfo: { success: false, totalRecord: 9 },
  queryMemberPackageStatistics: [
    { statsGroupCode: 'TOBE_RECEIVED', packageQty: 2 },
    { statsGroupCode: 'TOBE_ORDERED', packageQty: 5 },
  ],
  queryOrdersStatistics: { totalOrders: 7 },
  queryUnpaidOrderStats: { totalQty: 3 },
  getCustomerGroupsList: [{ groupCode: 'GOLD', groupName: 'Gold member' }],
}
const successWith = (data: unknown) => ({ success: true, data }) as any

/**
 * Signs in without a request, by dispatching the fulfilled action directly. The new session makes
 * pending loads drop their changes, and the new user id makes an open page build a fresh model.
 * The stored token is needed too: the visitor test removes it.
 */
const signIn = (id: string) => {
  startSession(id)
  localStorage.setItem(tokenKey, id)
  const record = { response: { data: { id, groupCode: 'GOLD' } }, token: id }
  store.dispatch(getInfo.fulfilled(record as never, ''))
}
const wrapper = ({ children }: { children: ReactNode }) => <Provider store={store}>{children}</Provider>
/**
 * Returns the `result` object rather than its value, because `current` is replaced on each render
 * and has to be read after the loads.
 */
const open = () => renderHook(() => usePageBind({ pageKey: 'index' }), { wrapper }).result

beforeEach(() => {
  // Empties the recorded calls, on which the call counts below depend. Replies set by an earlier
  // test stay in place.
  jest.clearAllMocks()
  jest.spyOn(console, 'warn').mockImplementation(() => {})
  store.dispatch(clearUser())
  store.dispatch(setShopInfor({ defaultCurrencyCode: 'JPY' }))
  store.dispatch(setSelectedCurrencyCode('USD'))
  // Both rates start from CNY, so an amount in JPY is converted by way of CNY: 1000 JPY / 20 = 50
  // CNY, and 50 × 0.14 = 7 USD.
  store.dispatch(
    setCurrencyList(
      [
        ['USD', 0.14],
        ['JPY', 20],
      ].map(([toCurrencyCode, exchangeRate]) => ({
        ...{ toCurrencyCode: String(toCurrencyCode), exchangeRate, fromCurrencyCode: 'CNY' },
        ...{ activeFlag: true, deleteFlag: false },
      })),
    ),
  )
})

test("a page shows the figures of the member's summary, also after an error response", async () => {
  signIn('7')
  // The first reply fails and the later ones succeed, so a single load only reaches the figures if
  // it asks a second time.
  jest
    .mocked(mainApi.queryIndexInfoByH5)
    .mockResolvedValueOnce({ success: false })
    .mockResolvedValue(successWith(summary))
  const page = open()
  await act(() => page.current.getQebUserDataInfo())
  const { index, common } = page.current.bindModelVal
  expect(index).toMatchObject({
    qebDataLoading: false,
    clientCouponTotal: 0,
    itemsNum: 5,
    totalData: { waitInboundNum: 2, arrived: 5, allOrderNum: 7, waitPayOrderNum: 3 },
    qvClientFundInfo: { notArrived: 2, arrived: 5 },
  })
  expect(common).toMatchObject({ userGroupName: 'Gold member', userAmountInfo: { couponNum: 0 } })
  expect(Number(common.userAmountInfo.fundBalanceTransferSelectedCurrencyAmount)).toBe(7)
})

test('figures that fail to load in the background show no error', async () => {
  signIn('7')
  jest.mocked(mainApi.queryIndexInfoByH5).mockResolvedValue({ success: false })
  const page = open()
  await act(() => page.current.backgroundLoads.getQebUserDataInfo())
  // Collects the `quiet` option of each request. Two entries are expected, as the repeated attempt
  // has to be quiet as well.
  const attempts = jest.mocked(mainApi.queryIndexInfoByH5).mock.calls.map(([, options]) => options?.quiet)
  expect(attempts).toEqual([true, true])
})

test("without exchange rates, a balance is only shown in the shop's own currency", () => {
  store.dispatch(setCurrencyList([]))
  const shown = ['JPY', 'USD'].map((code) => {
    store.dispatch(setSelectedCurrencyCode(code))
    // The `id` is required: without one, the fund is returned unchanged and gets no converted
    // amount.
    return withConvertedBalance({ id: 7, fundBalance: 1000 })
  })
  expect(shown).toMatchObject([
    { fundBalanceTransferSelectedCurrencyAmount: 1000 },
    { fundBalanceTransferSelectedCurrencyAmount: '--' },
  ])
})

test('nothing is loaded for visitors', async () => {
  localStorage.removeItem(tokenKey)
  const page = open()
  await act(() => page.current.getQebUserDataInfo())
  const { clientCouponTotal, qvClientFundInfo } = page.current.bindModelVal.index
  expect([clientCouponTotal, qvClientFundInfo]).toEqual([0, {}])
  // A new model already holds 0 and `{}`, so this expectation is the one that proves that no load
  // took place.
  expect(mainApi.queryIndexInfoByH5).not.toHaveBeenCalled()
})

test('figures of the former member are dropped if they arrive after another sign-in', async () => {
  signIn('7')
  let respond = (_: any) => {}
  // The promise stays open until `respond` is called, which lets the test place the second sign-in
  // between request and response.
  jest.mocked(mainApi.queryIndexInfoByH5).mockReturnValue(new Promise((resolve) => (respond = resolve)))
  const page = open()
  // `void` hides the load's promise from `act`. Waiting for it here would never end, since the
  // reply only comes further down.
  act(() => void page.current.getQebUserDataInfo())
  act(() => signIn('8'))
  await act(async () => respond(successWith(summary)))
  // The model was rebuilt for member 8, so the initial values remain when the late changes are
  // dropped.
  expect(page.current.bindModelVal).toMatchObject({
    user: { id: '8' },
    common: { userAmountInfo: {} },
    index: { itemsNum: 0, qebDataLoading: false },
  })
})

test("an earlier response that arrives late doesn't replace newer figures", async () => {
  signIn('7')
  let respond = (_: any) => {}
  // The first request gets the open promise, the second an immediate balance of 1500. The first
  // then answers with 1000 in the same session, so only the race guard can keep it out.
  jest
    .mocked(mainApi.queryIndexInfoByH5)
    .mockReturnValueOnce(new Promise((resolve) => (respond = resolve)))
    .mockResolvedValueOnce(
      successWith({ ...summary, queryCurrentUserFundInfo: { id: 1, fundBalance: 1500 } }),
    )
  const page = open()
  act(() => void page.current.getQebUserDataInfo())
  await act(() => page.current.getQebUserDataInfo())
  await act(async () => respond(successWith(summary)))
  expect(page.current.bindModelVal.common.userAmountInfo.fundBalance).toBe(1500)
})

test('the mall adds gold, income, level and task', async () => {
  signIn('7')
  jest.mocked(mainApi.getUserInfo).mockResolvedValue(successWith({ id: '7' }))
  jest.mocked(collectionUserToMallUser).mockResolvedValue({ id: 70 } as never)
  const api = jest.mocked(mallApi)
  api.queryByUserId.mockResolvedValue(successWith({ paymentAmount: '12' }))
  api.queryProfit.mockResolvedValue(successWith({ allProfit: '9', daySummary: { totalEstProfit: 2 } }))
  api.queryInitUserLevelTask.mockResolvedValue(successWith({ id: 3, fromLevel: 2, toLevel: 3 }))
  api.queryMemberLevel.mockResolvedValue(
    successWith([1, 2, 3].map((level) => ({ level, name: `L${level}` }))),
  )
  // Current value and target arrive as text and as a number. 5 of 15 is one third, which is
  // expected as a `rateNumWidth` of 106.
  api.queryLevelTaskDetailList.mockResolvedValue(
    successWith([{ name: '邀请' }, { name: '佣金达标', currentValue: '5', expectValue: 15 }]),
  )
  // This reply is a failure, yet the other mall figures are expected in full.
  api.queryOrderStatistics.mockResolvedValue({ success: false })
  const page = open()
  await act(() => page.current.getMallUserDataInfo())
  expect(page.current.bindModelVal.index).toMatchObject({
    mallFundInfoData: { paymentAmount: '12' },
    distributionMallInfo: {
      totalEstProfit: 2,
      lvTaskInfoList: ['当前权益', 'L3权益'],
      userLevelInfo: { fromLevel1: false, fromLevel2: true, fromLevel3: false, toLevelName: 'L3' },
      taskInfoDetail: { rateNumWidth: 106 },
    },
  })
})

test('links call the operations of the topmost page once, and no other functions', () => {
  signIn('7')
  // Opens another page with the same key, which stays mounted.
  open()
  const replace = jest.spyOn(navigationService, 'replace').mockImplementation(() => {})
  const page = open()
  // The method's name is also its first argument. `call('setModelValue', 'x', 'nowhere')`
  // therefore sets the key `setModelValue` to `x` in the part `nowhere`.
  const call = (methodName: string, ...more: unknown[]) =>
    act(() => $emit('page_index', { methodName, methodArgs: [methodName, ...more] }))

  call('toggleLocale')
  expect(showActionSheet).toHaveBeenCalled()
  const before = page.current.bindModelVal
  // None of these three may have an effect: `bindModelVal` is returned by the hook but isn't an
  // operation, `constructor` is merely inherited, and the model has no part `nowhere`, so that
  // change is skipped.
  call('bindModelVal')
  call('constructor')
  call('setModelValue', 'x', 'nowhere')
  expect(page.current.bindModelVal.nowhere).toBeUndefined()
  expect(page.current.bindModelVal.index.itemsNum).toBe(before.index.itemsNum)

  call('signOut', '1')
  // Both mounted pages listen to `page_index`. If each of them answered, there would be two
  // alerts.
  expect(showAlert).toHaveBeenCalledTimes(1)
  const [title, , buttons] = jest.mocked(showAlert).mock.calls[0]
  expect(title).toBe('prompt.systemTip')
  // Signing out waits for the alert's second button. Only then are the user and the token cleared
  // and the login page opened.
  act(() => buttons?.[1].onPress?.())
  expect(store.getState().user.id).toBe('')
  expect(localStorage.getItem(tokenKey)).toBeNull()
  expect(replace).toHaveBeenCalledWith('Login', {})
})
