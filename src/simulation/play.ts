import { AxiosError, type InternalAxiosRequestConfig } from 'axios'

import { advanceTime } from '@/base/fakeTimers'

import type { Screen } from './client'
import { createBrowser, closeTab, type Browser, type Tab } from './tab'
import { createShop, noFacts, type Kind, type Facts } from './shop'

export const actions = [
  'press',
  'back',
  'reload',
  'sign out',
  'sign in again',
  'clear cache',
  'dearer',
  'broke',
] as const

/**
 * Delays and fault of a request. For a dialog: the time until the member presses a button, and with a fault they
 * decline.
 */
export interface Conditions {
  requestMs: number
  responseMs: number
  /**
   * 'busy' and 'failed': an error response with status 200 or 500. 'lost': processed, but the response is lost. 'late':
   * processed after the connection was lost.
   */
  fault?: 'busy' | 'failed' | 'lost' | 'late'
}

export interface Scenario {
  kind: Kind
  /** Whether the two tabs belong to one browser, or to two devices. */
  isOneBrowser: boolean
  /** How many tabs start with the form of a new order. The others show the unpaid orders. */
  formCount: number
  /** The actions, each with its time in ms after the start and the tab. */
  steps: { at: number; tabIndex: number; action: (typeof actions)[number] }[]
  /**
   * Returns the conditions of a request. `name` contains the tab, the path and a count, so that a scenario can be
   * repeated with fewer faults.
   */
  conditionsOf: (name: string) => Conditions
}

const member = '501'
let runs = 0
/** A simulated member who uses a browser tab. */
const createUser = (name: string, tab: Tab, hasForm: boolean) => ({
  name,
  tab,
  member,
  hasForm,
  screen: undefined as Screen | undefined,
  /** The data that the tab has loaded last, and the times when they were loaded. */
  facts: { ...noFacts },
  factsAt: { paid: 0, price: 0, inCart: 0 },
  acceptedPrice: 0,
  /** Id of the only order that the member pays. */
  orderId: '' as string | undefined,
  /** Whether the member orders goods again that have left the cart. */
  ordersAgain: false,
  presses: 0,
  /** Whether the member has pressed the button and seen no message since. */
  isWaitingForMessage: false,
})
type User = ReturnType<typeof createUser>
const loading: Screen = { price: () => 0, press: async () => {}, isLocked: () => false }

const isPayment = (path: string) => /pay\/v2|order-batchPay|PayPreparePay/.test(path)
const delay = (ms: number) => new Promise((resolve) => setTimeout(resolve, ms))

/** Plays a scenario and returns the first rule that was broken. */
export async function play({ kind, isOneBrowser, formCount, steps, conditionsOf }: Scenario, tabs: Tab[]) {
  const startedAt = Date.now()
  const shop = createShop(kind, ++runs, !formCount)
  const spareTabs = [...tabs]
  const users: User[] = []
  /** Writes that must not happen twice. */
  const writes: { what: string; tab: Tab; browser: Browser; mayWork: boolean }[] = []
  const log: string[] = []
  const names: string[] = []
  let brokenRule: string | undefined
  const note = (text: string) =>
    log.push(`${((Date.now() - startedAt) / 1000).toFixed(3).padStart(8)}  ${text}`)
  function checkRule(isKept: boolean, rule: string) {
    if (isKept) return
    note(`!! ${rule}`)
    brokenRule ??= rule
  }
  function nextConditions(what: string): Conditions {
    const name = `${what} ${names.filter((other) => other.startsWith(`${what} `)).length + 1}`
    names.push(name)
    return conditionsOf(name)
  }
  function startWrite({ tab }: User, what: string) {
    const isSecond = writes.some((one) => one.what === what && one.browser === tab.browser && one.mayWork)
    checkRule(!isSecond, `One browser ${what === 'order' ? 'orders' : 'pays'} twice`)
    return writes[writes.push({ what, tab, browser: tab.browser, mayWork: true }) - 1]
  }

  function checkRequest(user: User, path: string, body: any) {
    const { facts, factsAt, acceptedPrice } = user
    if (/order-create2|createCrossOrder2/.test(path) && !user.ordersAgain) {
      checkRule(factsAt.inCart === Date.now() && facts.inCart > 0, 'Goods are ordered without a final check')
      return [startWrite(user, 'order')]
    }
    if (!isPayment(path)) return []
    const ids = [body.purchaseOrderIdList ?? body.param?.orderId ?? body.orderId].flat().map(String)
    // A new shipping order needs no final check: no other device can know of it within a second.
    const isNew = kind === 'shipping' && Date.now() - shop.orders[0].createdAt <= 1000
    checkRule(isNew || factsAt.paid === Date.now(), 'A payment is sent without a final check')
    checkRule(
      !ids.some((id) => facts.paid.includes(id)),
      'An order is paid although the final check showed it as paid',
    )
    checkRule(
      (body.param?.payAmount ?? facts.price) <= acceptedPrice,
      'The payment is higher than the price that the member has seen',
    )
    return ids.map((id) => startWrite(user, id))
  }

  function checkMessage(user: User, text: string) {
    const { orderId, tab, facts } = user
    user.isWaitingForMessage = false
    const orders = shop.orders.filter(({ id }) => !orderId || id === orderId)
    const isPaid = orders.some(({ paidAt }) => paidAt < Infinity)
    const isDone = (id: string) => writes.some((one) => one.what === id && one.tab === tab && one.mayWork)
    const isKnown = orders.length > 0 && orders.every(({ id }) => facts.paid.includes(id) || isDone(id))
    const says = (key: string) => text.includes(tab.client.$t(key))
    const saysPaid = ['messages.paySuccess', 'messages.orderHasBeenPaid', 'alibaba.orderConfirm.paySuccess']
    checkRule(isPaid || !saysPaid.some(says), 'A message says that an unpaid order is paid')
    const saysUnpaid = says('messages.payFailed') || /Payment busy|余额不足/.test(text)
    checkRule(!isKnown || !saysUnpaid, 'A message says that a paid order is unpaid')
  }

  async function send(user: User, request: InternalAxiosRequestConfig) {
    const path = request.url!.split('?')[0].split('/').slice(-2).join('/')
    const { requestMs, responseMs, fault } = nextConditions(`${user.name} ${path}`)
    note(`${user.name} → ${path} (${requestMs} + ${responseMs} ms${fault ? `, ${fault}` : ''})`)
    const body = JSON.parse(request.data ?? '{}')
    const token = request.headers.get('authorization')
    const isMember = token === user.tab.client.tokenOf(member)
    checkRule(isMember || !token || !isPayment(path), "A payment is sent in another member's session")
    const requestWrites = isMember ? checkRequest(user, path, body) : []
    const process = () => {
      const isRefused = !isMember || fault === 'busy' || fault === 'failed'
      const errorResponse = { success: false, msg: isPayment(path) ? 'Payment busy' : 'Busy', facts: {} }
      const response = isRefused ? errorResponse : shop.respond(request.url!, body)
      for (const write of requestWrites) write.mayWork = response.success
      return response
    }
    await delay(requestMs)
    // The connection may be lost before the request has been processed.
    const processed = fault === 'late' ? void delay(Math.min(responseMs * 10, 8000)).then(process) : process()
    if (processed) await delay(responseMs)
    if (!user.tab.handlers) return new Promise<never>(() => {})
    if (!processed || fault === 'lost') throw new AxiosError('Lost', AxiosError.ERR_NETWORK, request)
    const { facts, ...data } = processed
    const status = !isMember ? 401 : fault === 'failed' ? 500 : 200
    const response = { status, statusText: '', headers: {}, config: request, data }
    if (status !== 200) throw new AxiosError('Error response', undefined, request, {}, response)
    Object.assign(user.facts, facts)
    for (const about of Object.keys(facts)) user.factsAt[about as keyof Facts] = Date.now()
    return { ...response, data: JSON.stringify(data) }
  }

  /** The translation service never returns a translation, so the client keeps requesting them. */
  globalThis.fetch = async () => {
    const { requestMs, responseMs } = nextConditions('translation')
    note(`translation (${requestMs + responseMs} ms)`)
    await delay(requestMs + responseMs)
    return { ok: true, json: async () => ({}) } as Response
  }

  function openTab(tabIndex: number, browser: Browser, hasForm: boolean) {
    const tab = spareTabs.shift()!
    const user = createUser(`${isOneBrowser ? 'tab' : 'device'} ${tabIndex + 1}`, tab, hasForm)
    users[tabIndex] = user
    const { signIn, $t } = tab.client
    // Removes the data that the previous scenario has stored.
    for (const other of ['nobody', '']) signIn(other)
    tab.browser = browser
    signIn(member)
    tab.handlers = {
      send: (request) => send(user, request),
      async showMessage({ title, message = '', buttons = [] }) {
        note(`${user.name} reads "${`${title} ${message}`.trim().replaceAll('\n', ' ')}"`)
        checkMessage(user, `${title} ${message}`)
        if (!buttons.length) return
        const { requestMs, responseMs, fault } = nextConditions(`${user.name} answers`)
        await delay(requestMs + responseMs)
        const button = fault ? buttons[0] : buttons.at(-1)!
        if (!tab.handlers) return
        note(`${user.name} presses "${button.text}"`)
        user.ordersAgain ||= !fault && message.includes($t('messages.goneFromCart'))
        const amount = Number(/\d+(\.\d+)?/.exec(message)?.[0])
        const count = user.hasForm ? shop.lines.length : 1
        if (button.text === $t('actions.pay'))
          user.acceptedPrice = amount * (kind === 'shipping' ? 1 : 100 / count)
        button.onPress?.()
      },
    }
    void open(user)
  }

  async function open(user: User) {
    const { openForm, openOrders, $t } = user.tab.client
    const leave = (to: string) => {
      note(`${user.name} is sent to ${to}`)
      if (to === 'TbGlobalPaySuccessOrderResult') checkMessage(user, $t('messages.paySuccess'))
      close(user)
    }
    user.hasForm &&= !shop.orders.length
    user.screen = user.hasForm ? openForm(shop, leave) : loading
    if (!user.hasForm) user.screen = await openOrders(shop, leave).catch(() => undefined)
  }

  function close(user: User) {
    user.screen?.close?.()
    Object.assign(user, { screen: undefined, isWaitingForMessage: false })
  }

  async function press(user: User) {
    const pressCount = ++user.presses
    for (let tries = 0; !user.screen?.price() && tries < 8; tries++)
      await Promise.all([user.screen ?? open(user), delay(500)])
    const { screen, tab } = user
    // The member has pressed again while there was no button: only the last press counts.
    if (pressCount !== user.presses) return
    if (!screen?.price() || screen.isLocked() || !tab.handlers || user.member !== member) return
    // In a list of orders, a press may end without a message: the list reloads if the order is being paid already.
    Object.assign(user, {
      acceptedPrice: screen.price(),
      orderId: screen.orderId,
      isWaitingForMessage: !screen.orderId,
    })
    names.push('press')
    note(`${user.name} presses the button at ${user.acceptedPrice}`)
    await screen.press()
    if (screen.orderId) await open(user)
  }

  const perform: Record<Scenario['steps'][number]['action'], (user: User, tabIndex: number) => unknown> = {
    press,
    back: close,
    reload(user, tabIndex) {
      if (user.member === member && spareTabs.length) openTab(tabIndex, user.tab.browser, user.hasForm)
      if (users[tabIndex] !== user) closeTab(user.tab)
    },
    'sign out'(user, tabIndex) {
      close(user)
      // Another member signs in in the second tab. In the first one, the member only signs out.
      const other = tabIndex ? '502' : ''
      for (const one of users) if (one.tab.browser === user.tab.browser) one.member = other
      user.tab.client.signIn(other)
    },
    'sign in again'(user) {
      if (user.member !== member) return
      close(user)
      for (const one of ['', member]) user.tab.client.signIn(one)
      return press(user)
    },
    'clear cache'(user, tabIndex) {
      if (user.member !== member || !spareTabs.length) return
      user.tab.client.clearStorage()
      // The native apps restart.
      perform.reload(user, tabIndex)
      return press(users[tabIndex])
    },
    dearer: () => (shop.state.price += 100),
    broke: () => (shop.state.isBroke = true),
  }

  const shared = createBrowser()
  for (const tabIndex of [0, 1])
    openTab(tabIndex, isOneBrowser ? shared : createBrowser(), tabIndex < formCount)
  for (const { at, tabIndex, action } of steps) {
    await advanceTime(startedAt + at - Date.now())
    if (action !== 'press') note(`${users[tabIndex].name}: ${action}`)
    void perform[action](users[tabIndex], tabIndex)
  }
  await advanceTime(180_000)
  for (const { screen, isWaitingForMessage } of users.filter(
    (user) => user.tab.handlers && user.member === member,
  )) {
    checkRule(!screen?.isLocked(), 'A button stays disabled')
    checkRule(!isWaitingForMessage, 'A press ends without a message')
  }
  tabs.forEach(closeTab)
  jest.clearAllTimers()
  return {
    brokenRule,
    log,
    names,
    paid: shop.orders.filter(({ paidAt }) => paidAt < Infinity).length,
  }
}
