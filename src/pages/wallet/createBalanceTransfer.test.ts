/*
 * Tests balance transfers against a small bank in memory, whose balance and list of changes the
 * transfer reads through callbacks. The table covers requests whose response is lost, where the
 * outcome must be inferred from the balance and the list. The group after it covers the checks
 * before sending, a change of member, and a repeat after an unknown outcome. `runTimersUntil`
 * drives the fake timers while such a transfer is pending.
 */
import { addition } from '@/base/decimal'
import { startSession } from '@/base/session'
import { runTimersUntil } from '@/base/fakeTimers'
import { initLanguage } from '@/i18n/language'
import { RequestError } from '@/services/response'

import { createBalanceTransfer } from './createBalanceTransfer'

jest.useFakeTimers()
beforeAll(() => initLanguage('en'))
/**
 * The request callbacks throw this after booking their changes, so the error alone doesn't tell
 * whether the transfer arrived.
 */
const lost = new RequestError('Network Error', 0, '/')

interface Scenario {
  arrives?: boolean
  /** Whether the transfer is missing in the list of changes. */
  unlisted?: boolean
  /** Other changes of the balance at the same time. */
  meanwhile?: number[]
  /** When the list of changes is unavailable: always, or only after the request. */
  noList?: 'ever' | 'later'
  /** Another change that no list shows, such as an agent's commission for a fan's order. */
  unlistedChange?: number
}

// The first column completes the test's title. With an unlisted change of -0.05 the balance goes
// from 100.3 to 100.25, a decrease that nothing explains, hence "unclear". An unlisted 12 gives
// 112.3, which shows no decrease, hence "failed".
test.each<[string, Scenario, string]>([
  ['arrived', { arrives: true }, 'added'],
  ['arrived, and so did a refund of the same amount', { arrives: true, meanwhile: [0.1] }, 'added'],
  ['arrived, but is not listed', { arrives: true, unlisted: true }, 'added'],
  ['arrived, but is not listed, unlike a refund', { arrives: true, unlisted: true, meanwhile: [5] }, 'added'],
  ['did not arrive', {}, 'failed'],
  ['did not arrive, but another payment and a refund did', { meanwhile: [-5, 2.5] }, 'failed'],
  ['did not arrive, but an unlisted commission did', { unlistedChange: 12 }, 'failed'],
  [
    'may have arrived, since the balance has decreased by an unlisted amount',
    { unlistedChange: -0.05 },
    'unclear',
  ],
  ['arrived, in a shop without a list', { arrives: true, noList: 'ever' }, 'added'],
  ['did not arrive, in a shop without a list', { noList: 'ever' }, 'failed'],
  [
    'may have arrived, in a shop without a list',
    { arrives: true, noList: 'ever', unlistedChange: 12 },
    'unclear',
  ],
  ['arrived, but the list has become unavailable', { arrives: true, noList: 'later' }, 'added'],
])('after a lost response, the transfer %s', async (name, scenario, outcome) => {
  jest.spyOn(console, 'warn').mockImplementation(() => {})
  // The list already holds a change of -0.10, as large as the transfer under test. An older change
  // must not be taken for the new one.
  const bank = {
    balance: '100.3',
    changes: [{ id: 1, change: '-0.10' }],
    hasList: scenario.noList !== 'ever',
  }
  // Puts the newest change first with the next id. It builds a new array, so a list that
  // `listChanges` returned earlier keeps its content. `addition` works on decimals, which keeps
  // 100.3 - 0.1 at 100.2.
  const bookChange = (change: number, isListed = true) => {
    bank.balance = String(addition(bank.balance, change))
    const id = bank.changes.length + 1
    if (isListed) bank.changes = [{ id, change: String(change) }, ...bank.changes]
  }
  const move = createBalanceTransfer({
    name,
    read: async () => bank.balance,
    listChanges: async () => (bank.hasList ? bank.changes : undefined),
    insufficient: '',
  })
  const result = move({ amount: 0.1 }, async () => {
    // Under "later" the list is available until the request starts. Under "ever" it was off from
    // the beginning.
    if (scenario.noList) bank.hasList = false
    scenario.meanwhile?.forEach((change) => bookChange(change))
    if (scenario.unlistedChange) bookChange(scenario.unlistedChange, false)
    if (scenario.arrives) bookChange(-0.1, !scenario.unlisted)
    throw lost
  })
  expect((await runTimersUntil(result))?.outcome).toBe(outcome)
})

describe('a balance transfer', () => {
  // Shared by all tests of this group, as is `move`. The last test empties the balance, so tests
  // that need 100.30 have to run before it.
  const bank = { balance: '100.30', changes: [] as { id: number; change: number }[], readable: true }
  const send = jest.fn(async () => ({ success: true }))
  const confirm = jest.fn(async () => true)
  const move = createBalanceTransfer({
    name: 'move',
    read: async () => bank.balance,
    listChanges: async () => {
      if (!bank.readable) throw lost
      return bank.changes
    },
    insufficient: 'tooMuch',
  })

  // Clears the recorded calls but keeps the implementations of `send` and `confirm`.
  beforeEach(() => jest.clearAllMocks())

  // The limit is inclusive: 100.3 out of 100.30 passes, while 100.31 is refused before the member
  // is even asked to confirm.
  test.each([
    [100.31, { outcome: 'refused', reply: { msg: 'tooMuch' } }, 0],
    [100.3, { outcome: 'added' }, 1],
  ])('checks the balance before it sends %s out of 100.30', async (amount, result, sent) => {
    expect(await move({ amount }, send, confirm)).toMatchObject(result)
    expect([confirm, send].map(({ mock }) => mock.calls.length)).toEqual([sent, sent])
  })

  test('sends nothing if another member signs in during the confirmation', async () => {
    const confirmLate = async () => {
      await Promise.resolve()
      startSession('B')
      return true
    }
    expect(await move({ amount: 1 }, send, confirmLate)).toMatchObject({ outcome: 'failed' })
    expect(send).not.toHaveBeenCalled()
  })

  test('reports an earlier transfer of the whole balance, instead of an insufficient balance', async () => {
    // Books the transfer and then makes the list unreadable, so the first call can only end as
    // "unknown". The second call finds the booked change once the list is readable again, although
    // the balance of 0 would no longer cover the amount.
    const takeAll = async () => {
      Object.assign(bank, { balance: '0', changes: [{ id: 1, change: -100.3 }], readable: false })
      throw lost
    }
    expect(await runTimersUntil(move({ amount: 100.3 }, takeAll))).toMatchObject({ outcome: 'unknown' })
    bank.readable = true
    expect(await runTimersUntil(move({ amount: 100.3 }, send))).toEqual({ outcome: 'added', found: true })
  })
})
