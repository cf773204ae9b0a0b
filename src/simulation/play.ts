import { AxiosError, type InternalAxiosRequestConfig } from 'axios'

import { advanceTime } from '@/base/fakeTimers'

import type { Screen } from './client'
import { openBrowser, shut, type Browser, type Page } from './page'
import { createShop, noNews, type Kind, type News } from './shop'

export const acts = ['press', 'back', 'reload', 'sign out', 'sign in again', 'dearer', 'broke'] as const

/** What befalls a request. A question is thought about for so long, and where there is a fault the answer is no. */
export interface Fate {
  there: number
  back: number
  /** Refused in one way or the other, done without an answer, or done later than the connection broke. */
  fault?: 'busy' | 'failed' | 'lost' | 'late'
}

export interface Script {
  kind: Kind
  /** Two tabs, or two devices. */
  isOneBrowser: boolean
  /** How many pages show the form of what is not ordered yet. Others show what waits to be paid. */
  forms: number
  /** What is done on which of the two pages, so many milliseconds after the beginning. */
  steps: { at: number; who: number; act: (typeof acts)[number] }[]
  /** By page, address and count, so that a run can be played again with less trouble. */
  fateOf: (name: string) => Fate
}

const member = '501'
let runs = 0
/** The member before a page. */
const newSeat = (name: string, page: Page, hasForm: boolean) => ({
  name,
  page,
  member,
  hasForm,
  screen: undefined as Screen | undefined,
  /** What the page was told last, and when. */
  news: { ...noNews },
  newsAt: { paid: 0, price: 0, inCart: 0 },
  /** The price to which he has agreed, the one order that he pays, and whether he orders what has left the cart. */
  seen: 0,
  aim: '' as string | undefined,
  wantsAgain: false,
  presses: 0,
  /** He has pressed, and read nothing since. */
  isWaiting: false,
})
type Seat = ReturnType<typeof newSeat>
const loading: Screen = { price: () => 0, press: async () => {}, isLocked: () => false }

const isPayment = (path: string) => /pay\/v2|order-batchPay|PayPreparePay/.test(path)
const later = (ms: number) => new Promise((goOn) => setTimeout(goOn, ms))

/** Plays a script, and tells which rule was broken first. */
export async function play({ kind, isOneBrowser, forms, steps, fateOf }: Script, pages: Page[]) {
  const began = Date.now()
  const shop = createShop(kind, ++runs, !forms)
  const spare = [...pages]
  const seats: Seat[] = []
  /** What must not be done twice. */
  const deeds: { what: string; page: Page; browser: Browser; mayWork: boolean }[] = []
  const log: string[] = []
  const names: string[] = []
  let breach: string | undefined
  const note = (text: string) => log.push(`${((Date.now() - began) / 1000).toFixed(3).padStart(8)}  ${text}`)
  function must(isSo: boolean, otherwise: string) {
    if (isSo) return
    note(`!! ${otherwise}`)
    breach ??= otherwise
  }
  function meet(what: string): Fate {
    const name = `${what} ${names.filter((other) => other.startsWith(`${what} `)).length + 1}`
    names.push(name)
    return fateOf(name)
  }
  function begin({ page }: Seat, what: string) {
    const isSecond = deeds.some((one) => one.what === what && one.browser === page.browser && one.mayWork)
    must(!isSecond, `One browser ${what === 'order' ? 'orders' : 'pays'} twice`)
    return deeds[deeds.push({ what, page, browser: page.browser, mayWork: true }) - 1]
  }

  function judgeRequest(seat: Seat, path: string, body: any) {
    const { news, newsAt, seen } = seat
    if (/order-create2|createCrossOrder2/.test(path) && !seat.wantsAgain) {
      must(newsAt.inCart === Date.now() && news.inCart > 0, 'Goods are ordered without a last look')
      return [begin(seat, 'order')]
    }
    if (!isPayment(path)) return []
    const ids = [body.purchaseOrderIdList ?? body.param?.orderId ?? body.orderId].flat().map(String)
    // For a second nobody else can have found a new shipping order.
    const isNew = kind === 'shipping' && Date.now() - shop.orders[0].madeAt <= 1000
    must(isNew || newsAt.paid === Date.now(), 'A payment is sent without a last look')
    must(!ids.some((id) => news.paid.includes(id)), 'What the last look has shown as paid is paid')
    must((body.param?.payAmount ?? news.price) <= seen, 'More is paid than the member has seen')
    return ids.map((id) => begin(seat, id))
  }

  function judgeText(seat: Seat, text: string) {
    const { aim, page, news } = seat
    seat.isWaiting = false
    const aims = shop.orders.filter(({ id }) => !aim || id === aim)
    const isPaid = aims.some(({ paidAt }) => paidAt < Infinity)
    const isDone = (id: string) => deeds.some((one) => one.what === id && one.page === page && one.mayWork)
    const isKnown = aims.length > 0 && aims.every(({ id }) => news.paid.includes(id) || isDone(id))
    const says = (key: string) => text.includes(page.client.$t(key))
    const saysPaid = ['messages.paySuccess', 'messages.orderHasBeenPaid', 'alibaba.orderConfirm.paySuccess']
    must(isPaid || !saysPaid.some(says), 'An unpaid order is called paid')
    const saysUnpaid = says('messages.payFailed') || /Payment busy|余额不足/.test(text)
    must(!isKnown || !saysUnpaid, 'A paid order is called unpaid')
  }

  async function send(seat: Seat, request: InternalAxiosRequestConfig) {
    const path = request.url!.split('?')[0].split('/').slice(-2).join('/')
    const { there, back, fault } = meet(`${seat.name} ${path}`)
    note(`${seat.name} → ${path} (${there} + ${back} ms${fault ? `, ${fault}` : ''})`)
    const body = JSON.parse(request.data ?? '{}')
    const token = request.headers.get('authorization')
    const isMember = token === seat.page.client.tokenOf(member)
    must(isMember || !token || !isPayment(path), "A payment is sent in somebody else's session")
    const own = isMember ? judgeRequest(seat, path, body) : []
    const arrive = () => {
      const isRefused = !isMember || fault === 'busy' || fault === 'failed'
      const refusal = { success: false, msg: isPayment(path) ? 'Payment busy' : 'Busy', news: {} }
      const answer = isRefused ? refusal : shop.answer(request.url!, body)
      for (const deed of own) deed.mayWork = answer.success
      return answer
    }
    await later(there)
    // The connection may break off before all has arrived.
    const answer = fault === 'late' ? void later(Math.min(back * 10, 8000)).then(arrive) : arrive()
    if (answer) await later(back)
    if (!seat.page.player) return new Promise<never>(() => {})
    if (!answer || fault === 'lost') throw new AxiosError('Lost', AxiosError.ERR_NETWORK, request)
    const { news, ...data } = answer
    const status = !isMember ? 401 : fault === 'failed' ? 500 : 200
    const response = { status, statusText: '', headers: {}, config: request, data }
    if (status !== 200) throw new AxiosError('Refused', undefined, request, {}, response)
    Object.assign(seat.news, news)
    for (const about of Object.keys(news)) seat.newsAt[about as keyof News] = Date.now()
    return { ...response, data: JSON.stringify(data) }
  }

  /** The translation service never has a text, so whoever wants one asks again and again. */
  globalThis.fetch = async () => {
    const { there, back } = meet('translation')
    note(`translation (${there + back} ms)`)
    await later(there + back)
    return { ok: true, json: async () => ({}) } as Response
  }

  function sit(who: number, browser: Browser, hasForm: boolean) {
    const page = spare.shift()!
    const seat = newSeat(`${isOneBrowser ? 'tab' : 'device'} ${who + 1}`, page, hasForm)
    seats[who] = seat
    const { signIn, $t } = page.client
    // What the last run has left here goes first.
    for (const other of ['nobody', '']) signIn(other)
    page.browser = browser
    signIn(member)
    page.player = {
      send: (request) => send(seat, request),
      async read({ title, message = '', buttons = [] }) {
        note(`${seat.name} reads "${`${title} ${message}`.trim().replaceAll('\n', ' ')}"`)
        judgeText(seat, `${title} ${message}`)
        if (!buttons.length) return
        const { there, back, fault } = meet(`${seat.name} answers`)
        await later(there + back)
        const button = fault ? buttons[0] : buttons.at(-1)!
        if (!page.player) return
        note(`${seat.name} presses "${button.text}"`)
        seat.wantsAgain ||= !fault && message.includes($t('messages.goneFromCart'))
        const amount = Number(/\d+(\.\d+)?/.exec(message)?.[0])
        const count = seat.hasForm ? shop.lines.length : 1
        if (button.text === $t('actions.pay')) seat.seen = amount * (kind === 'shipping' ? 1 : 100 / count)
        button.onPress?.()
      },
    }
    void open(seat)
  }

  async function open(seat: Seat) {
    const { openForm, openOrders, $t } = seat.page.client
    const leave = (to: string) => {
      note(`${seat.name} is led to ${to}`)
      if (to === 'TbGlobalPaySuccessOrderResult') judgeText(seat, $t('messages.paySuccess'))
      close(seat)
    }
    seat.hasForm &&= !shop.orders.length
    seat.screen = seat.hasForm ? openForm(shop, leave) : loading
    if (!seat.hasForm) seat.screen = await openOrders(shop, leave).catch(() => undefined)
  }

  function close(seat: Seat) {
    seat.screen?.close?.()
    Object.assign(seat, { screen: undefined, isWaiting: false })
  }

  async function press(seat: Seat) {
    const place = ++seat.presses
    for (let tries = 0; !seat.screen?.price() && tries < 8; tries++)
      await Promise.all([seat.screen ?? open(seat), later(500)])
    const { screen, page } = seat
    // He has pressed anew before there was a button.
    if (place !== seat.presses) return
    if (!screen?.price() || screen.isLocked() || !page.player || seat.member !== member) return
    // A list that is out of date says nothing, and loads again.
    Object.assign(seat, { seen: screen.price(), aim: screen.aim, isWaiting: !screen.aim })
    names.push('press')
    note(`${seat.name} presses the button at ${seat.seen}`)
    await screen.press()
    if (screen.aim) await open(seat)
  }

  const does: Record<Script['steps'][number]['act'], (seat: Seat, who: number) => unknown> = {
    press,
    back: close,
    reload(seat, who) {
      if (seat.member === member && spare.length) sit(who, seat.page.browser, seat.hasForm)
      if (seats[who] !== seat) shut(seat.page)
    },
    'sign out'(seat, who) {
      close(seat)
      // On the second page somebody else signs in.
      const other = who ? '502' : ''
      for (const one of seats) if (one.page.browser === seat.page.browser) one.member = other
      seat.page.client.signIn(other)
    },
    'sign in again'(seat) {
      if (seat.member !== member) return
      close(seat)
      for (const one of ['', member]) seat.page.client.signIn(one)
      return press(seat)
    },
    dearer: () => (shop.state.price += 100),
    broke: () => (shop.state.isBroke = true),
  }

  const shared = openBrowser()
  for (const who of [0, 1]) sit(who, isOneBrowser ? shared : openBrowser(), who < forms)
  for (const { at, who, act } of steps) {
    await advanceTime(began + at - Date.now())
    if (act !== 'press') note(`${seats[who].name}: ${act}`)
    void does[act](seats[who], who)
  }
  await advanceTime(180_000)
  for (const { screen, isWaiting } of seats.filter((seat) => seat.page.player && seat.member === member)) {
    must(!screen?.isLocked(), 'A button stays locked')
    must(!isWaiting, 'A press ends without a word')
  }
  pages.forEach(shut)
  jest.clearAllTimers()
  return { breach, log, names, paid: shop.orders.filter(({ paidAt }) => paidAt < Infinity).length }
}
