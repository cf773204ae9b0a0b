import { seededRandom, findFailures } from '@/base/randomCases'

import { loadPage, type Page } from './page'
import { acts, play, type Fate, type Script } from './play'

// Two pages of the client, in two tabs or on two devices, order and pay the same things at once, without views and on a
// virtual clock, while answers are slow, refused or lost. `SEEDS=1-5000 npx jest src/simulation` plays more scripts. Of each
// kind of failure the shortest script that shows it is printed; `SEEDS=35` plays one again.
//
//    4.910  tab 1 → pay/v2 (731 + 173 ms)   sent now; arrives after 731 ms, its answer 173 ms later
//    5.044  tab 2 → pay/v2 (50 + 50 ms)     without a delay of its own: it breaks the rule all the same
//    5.044  !! One browser pays twice

jest.useFakeTimers()
jest.spyOn(console, 'warn').mockImplementation()

const pages: Page[] = []
beforeAll(async () => {
  while (pages.length < 4) pages.push(await loadPage())
})

const kinds: Script['kind'][] = ['shipping', 'taobao', 'wholesale']
const plain: Fate = { there: 50, back: 50 }
function write(seed: number): Script {
  const dice = seededRandom(`script ${seed}`)
  const pick = <One>(list: readonly One[]) => list[Math.floor(dice() * list.length)]
  const moment = (longest: number) => Math.round(3000 + dice() * longest)
  const presses = [0, 1].map((who) => ({ at: moment(pick([1000, 10_000])), who, act: acts[0] }))
  const another = { at: moment(10_000), who: pick([0, 1]), act: pick(acts) }
  return {
    kind: pick(kinds),
    isOneBrowser: pick([true, false]),
    forms: pick([0, 1, 2]),
    steps: [...presses, another].sort((one, other) => one.at - other.at),
    fateOf(name) {
      const dice = seededRandom(`${seed} ${name}`)
      const way = () => Math.round(dice() < 0.9 ? 50 + dice() * 750 : 3000 + dice() * 17_000)
      const faults = ['busy', 'failed', 'lost', 'late'] as const
      return { there: way(), back: way(), fault: faults[Math.floor(dice() * 45)] }
    },
  }
}

/** What happens in the shortest script that breaks the same rule. */
async function shorten(script: Script, breach: string, names: string[]) {
  const drop = (step: object) => () => ({ ...script, steps: script.steps.filter((one) => one !== step) })
  const calm = (name: string) => () => {
    const { fateOf } = script
    return { ...script, fateOf: (one: string) => (one === name ? plain : fateOf(one)) }
  }
  for (const change of [...script.steps.map(drop), ...names.map(calm)]) {
    const shorter = change()
    if ((await play(shorter, pages)).breach === breach) script = shorter
  }
  return (await play(script, pages)).log
}

test('everything is ordered and paid once, as the member has seen it, whatever is slow, refused or lost', async () => {
  const failures = await findFailures(async (seed) => {
    const script = write(seed)
    const { breach, names } = await play(script, pages)
    if (!breach) return
    const kind = [breach, script.kind, script.forms > 0].join()
    return { kind, shorten: () => shorten(script, breach, names) }
  })
  expect(failures).toBe('')
}, 600_000)

test('one press pays, though one look-up is refused or fails', async () => {
  const steps = [{ at: 3000, who: 0, act: acts[0] }]
  const isLookUp = (name: string) => !/translation|pay|createOrder\/|create2|CrossOrder/i.test(name)
  const unpaid: string[] = []
  for (const [kind, forms] of kinds.flatMap((kind) => [[kind, 0] as const, [kind, 1] as const])) {
    const script: Script = { kind, isOneBrowser: true, forms, steps, fateOf: () => plain }
    const calm = await play(script, pages)
    const lookUps = calm.names.slice(calm.names.indexOf('press') + 1).filter(isLookUp)
    for (const fate of lookUps.flatMap((name) => [
      { name, fault: 'busy' as const },
      { name, fault: 'failed' as const },
    ])) {
      const fateOf = (name: string) => (name === fate.name ? { ...plain, ...fate } : plain)
      const { paid, log } = await play({ ...script, fateOf }, pages)
      if (paid !== calm.paid) unpaid.push(log.join('\n'))
    }
  }
  expect(unpaid.join('\n\n')).toBe('')
})
