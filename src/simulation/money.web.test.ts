import { seededRandom, findFailures } from '@/base/randomCases'

import { loadTab, type Tab } from './tab'
import { actions, play, type Conditions, type Scenario } from './play'

// Two browser tabs, or two devices, order and pay the same things at the same time.
// Responses are slow, lost or errors. The client runs without views and with fake timers.
// `SEEDS=1-5000 npx jest src/simulation` plays more scenarios; `SEEDS=35` plays a single one again.
// For each broken rule, the log of the shortest scenario is printed:
// 4.910  tab 1 → pay/v2 (731 + 173 ms)   sent now; arrives after 731 ms, the response 173 ms later
// 5.044  tab 2 → pay/v2 (50 + 50 ms)     the default delays: this request breaks the rule without any fault
// 5.044  !! One browser pays twice

jest.useFakeTimers()
jest.spyOn(console, 'warn').mockImplementation()

const tabs: Tab[] = []
beforeAll(async () => {
  while (tabs.length < 4) tabs.push(await loadTab())
})

const kinds: Scenario['kind'][] = ['shipping', 'taobao', 'wholesale']
const noFault: Conditions = { requestMs: 50, responseMs: 50 }
function randomScenario(seed: number): Scenario {
  const random = seededRandom(`script ${seed}`)
  const pick = <One>(list: readonly One[]) => list[Math.floor(random() * list.length)]
  const moment = (maxMs: number) => Math.round(3000 + random() * maxMs)
  const presses = [0, 1].map((tabIndex) => ({
    at: moment(pick([1000, 10_000])),
    tabIndex,
    action: actions[0],
  }))
  const thirdStep = { at: moment(10_000), tabIndex: pick([0, 1]), action: pick(actions) }
  return {
    kind: pick(kinds),
    isOneBrowser: pick([true, false]),
    formCount: pick([0, 1, 2]),
    steps: [...presses, thirdStep].sort((one, other) => one.at - other.at),
    conditionsOf(name) {
      const random = seededRandom(`${seed} ${name}`)
      const delay = () => Math.round(random() < 0.9 ? 50 + random() * 750 : 3000 + random() * 17_000)
      const faults = ['busy', 'failed', 'lost', 'late'] as const
      return { requestMs: delay(), responseMs: delay(), fault: faults[Math.floor(random() * 45)] }
    },
  }
}

/**
 * Removes steps and faults from a scenario as long as the same rule is broken. Returns the log of the shortest
 * scenario.
 */
async function shorten(scenario: Scenario, brokenRule: string, names: string[]) {
  const drop = (step: object) => () => ({ ...scenario, steps: scenario.steps.filter((one) => one !== step) })
  const withoutFault = (name: string) => () => {
    const { conditionsOf } = scenario
    return { ...scenario, conditionsOf: (one: string) => (one === name ? noFault : conditionsOf(one)) }
  }
  for (const change of [...scenario.steps.map(drop), ...names.map(withoutFault)]) {
    const shorter = change()
    if ((await play(shorter, tabs)).brokenRule === brokenRule) scenario = shorter
  }
  return (await play(scenario, tabs)).log
}

test('orders and pays everything once, at the price that the member has seen, despite slow, failed and lost requests', async () => {
  const failures = await findFailures(async (seed) => {
    const scenario = randomScenario(seed)
    const { brokenRule, names } = await play(scenario, tabs)
    if (!brokenRule) return
    const kind = [brokenRule, scenario.kind, scenario.formCount > 0].join()
    return { kind, shorten: () => shorten(scenario, brokenRule, names) }
  })
  expect(failures).toBe('')
}, 600_000)

test('pays after one press although a read fails once', async () => {
  const steps = [{ at: 3000, tabIndex: 0, action: actions[0] }]
  const isRead = (name: string) => !/translation|pay|createOrder\/|create2|CrossOrder/i.test(name)
  const unpaid: string[] = []
  for (const [kind, formCount] of kinds.flatMap((kind) => [[kind, 0] as const, [kind, 1] as const])) {
    const scenario: Scenario = { kind, isOneBrowser: true, formCount, steps, conditionsOf: () => noFault }
    const expected = await play(scenario, tabs)
    const reads = expected.names.slice(expected.names.indexOf('press') + 1).filter(isRead)
    for (const failed of reads.flatMap((name) => [
      { name, fault: 'busy' as const },
      { name, fault: 'failed' as const },
    ])) {
      const conditionsOf = (name: string) => (name === failed.name ? { ...noFault, ...failed } : noFault)
      const { paid, log } = await play({ ...scenario, conditionsOf }, tabs)
      if (paid !== expected.paid) unpaid.push(log.join('\n'))
    }
  }
  expect(unpaid.join('\n\n')).toBe('')
})
