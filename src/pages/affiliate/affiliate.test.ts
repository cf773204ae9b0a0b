/*
 * Checks the rules for affiliate income, withdrawals, order filters, fan counts and invitation
 * links. Most cases pass plain values to a function and compare the result. Saving the Alipay
 * account is different: it talks to a mocked API whose replies are queued in the order in which
 * the code asks for them.
 */
import dayjs from 'dayjs'

import { parseAmount } from '@/base/decimal'
import { initLanguage } from '@/i18n/language'
import { RequestError } from '@/services/response'
import { mallApi } from '@/services/mallApi'

import { cleanAmount, incomeText, validateWithdrawal } from './income/figures'
import { filterNotice, noFilter, tabOfIndex } from './income/orderQuery'
import { historyEntries, sumsOf } from './income/profitHistory'
import { saveAccount } from './income/withdrawalAccount'
import { lastMonth, newFans } from './people/fans'
import { inviteLink } from './people/invitation'

// Jest moves these calls above the imports, so the tested modules get the mocks. `mainApi` is
// empty, so calling any of its methods would throw.
jest.mock('@/services/mainApi', () => ({ mainApi: {} }))
jest.mock('@/services/mallApi', () => ({
  mallApi: { queryCurrentUser: jest.fn(), saveUserWithdrawal: jest.fn(), updateUserWithdrawal: jest.fn() },
}))

// The filter notice below is compared as English text, whereas the withdrawal errors are compared
// as translation keys.
beforeAll(() => initLanguage('en'))

test.each([
  [undefined, '0.0'],
  [12, '12.0'],
  ['1234.56', '1234.56'],
])('formats an income of %s as %s', (amount, text) => expect(incomeText(amount)).toBe(text))

const fund = { fundBalance: '10', userAlipayAccount: 'a@b.c' }
test.each([
  ['1', fund, 'wallets.pleaseInputRightWithdrawalNumber'],
  ['1.2.3', fund, 'wallets.pleaseInputRightWithdrawalNumber'],
  ['1.01', { ...fund, fundBalance: 1 }, 'wallets.canWithdrawalNumberUnRight'],
  ['10', { fundBalance: '10' }, 'wallets.fundBabindAliPayTiplance'],
  ['10', fund, undefined],
])('validates a withdrawal of "%s" from %j: %s', (typed, record, errorKey) =>
  expect(validateWithdrawal(typed, record)).toBe(errorKey),
)

// A comma counts as the decimal point, but other separators between digits make the amount
// undefined instead of joining them to 15. A leading minus is dropped, so "-5" gives 5.
test.each([
  ['', undefined],
  ['1,5', 1.5],
  ['1、5', undefined],
  ['1。5', undefined],
  ['1-5', undefined],
  ['¥10 ', 10],
  ['-5', 5],
])('parses "%s" as the amount %s', (typed, amount) => expect(parseAmount(cleanAmount(typed))).toBe(amount))

describe('saving the Alipay account', () => {
  const form = { account: 'a@b.c', realName: 'Wang' }
  // Compared with `toBe` below, so this very error must reach the caller, not a wrapped copy.
  const lost = new RequestError('Network Error', 0, '/')
  const mockAccounts = (...accounts: object[]) =>
    jest.mocked(mallApi.queryCurrentUser).mockResolvedValueOnce({
      success: true,
      data: { dataList: [{ userWithdrawalList: accounts }] },
    })
  // Also drops queued replies that a test didn't use, which would otherwise answer the first
  // lookup of the next test.
  afterEach(() => jest.resetAllMocks())

  it('updates an existing account instead of adding a second one', async () => {
    // The account with `accountType` 1 is passed over, and the update reuses id 2 with the new
    // form values.
    mockAccounts({ id: 1, accountType: 1 }, { id: 2, accountType: 0, account: 'old' })
    await saveAccount(form, { mobileNo: '09' })
    expect(jest.mocked(mallApi.updateUserWithdrawal).mock.calls[0][0]).toEqual({
      id: 2,
      ...form,
      accountType: 0,
      mobileNo: '09',
    })
    expect(mallApi.saveUserWithdrawal).not.toHaveBeenCalled()
  })

  it.each([
    ['saved', [{ id: 3, accountType: 0, ...form }]],
    ['not saved', []],
  ])('checks after a lost response whether the account was saved: %s', async (outcome, accounts) => {
    mockAccounts()
    jest.mocked(mallApi.saveUserWithdrawal).mockRejectedValueOnce(lost)
    // The second lookup, after the lost response, decides the outcome: a matching account means
    // success, an empty list passes the error on.
    mockAccounts(...accounts)
    const saving = saveAccount(form, { mobileNo: '09' })
    if (outcome === 'saved') expect(await saving).toEqual({ success: true })
    else await expect(saving).rejects.toBe(lost)
  })

  // Without the list, nobody can tell whether an account exists, and saving could add a second
  // one.
  it('sends nothing if the existing accounts failed to load', async () => {
    jest.mocked(mallApi.queryCurrentUser).mockRejectedValueOnce(lost)
    await expect(saveAccount(form, {})).rejects.toBe(lost)
    expect(mallApi.saveUserWithdrawal).not.toHaveBeenCalled()
  })
})

test('sorts the income of a period by `sort`, and adds up only Taobao, JD and PDD', () => {
  // Higher `sort` comes first, ties keep their order, and an entry without `sort` goes last. The
  // key serves as the date where an entry has none.
  const history = { a: { sort: 1 }, b: {}, c: { sort: 3 }, d: { sort: 3, date: 'D' } }
  expect(historyEntries(history).map(({ date }) => date)).toEqual(['c', 'D', 'a', 'b'])
  // 0.1 and 0.2 must give "0.30" without a floating-point remainder. JD has no order count and
  // adds none, and the 9 of XHS is left out.
  const orders = {
    TaoBao: { numOfOrder: '2', estProfit: '0.1' },
    JD: { estProfit: 0.2 },
    XHS: { estProfit: 9 },
  }
  expect([sumsOf(orders), sumsOf()]).toEqual([
    { orders: '2', income: '0.30' },
    { orders: '0', income: '0.00' },
  ])
})

test('selects the order tab of a link, and describes the active filters', () => {
  // An index without a tab, such as 7, and one that isn't a number both give the empty tab.
  expect([2, '2', 7, 'x', undefined].map(tabOfIndex)).toEqual(['22', '22', '', '', ''])
  expect(filterNotice('', noFilter)).toBe('')
  expect(filterNotice('123', { orderCategory: '1', orderSource: '2' })).toBe(
    'Order No:123,Order User:Me,Source:JD.com',
  )
})

test('counts new fans of today, the last seven days and the month', () => {
  const today = dayjs('2024-03-31 15:00')
  const totals = (direct: Record<string, number>[], team: Record<string, number>[] = []) =>
    newFans({ sevenDaysInviteByDirectly: direct, sevenDaysInviteByTeam: team }, today)
  expect(totals([{ '2024-03-31': 2 }], [{ '2024-03-31': 3 }])).toEqual({ today: 5, week: 5, month: 5 })
  // The seven days include today, so they start on 25 March. The fan of 24 March counts only for
  // the month: 1 + 4 = 5.
  expect(totals([{ '2024-03-24': 1 }, { '2024-03-25': 4 }, { '2024-03-31': 0 }])).toEqual({
    today: 0,
    week: 4,
    month: 5,
  })
  // February has no 31st, so the range starts on its last day, the 29th in 2024.
  expect(lastMonth(today)).toEqual({
    invitedDateStart: '2024-02-29 00:00:00',
    invitedDateEnd: '2024-03-31 23:59:59',
  })
})

// Unencoded, "&" would end the name, "#" would start the fragment and "+" would be read as a
// space. Without a name, the link carries a fixed one.
test('encodes any name in the invitation link', () => {
  const link = new URL(inviteLink('https://site/page', { inviteCode: 'A1', realName: '王 & #+' }))
  expect([...link.searchParams.values()]).toEqual(['A1', '王 & #+'])
  expect(new URL(inviteLink('https://site/page', {})).searchParams.get('userInviteName')).toBe(
    'Duverizareded Ozidovu',
  )
})
