import { parseAmount, subtraction, type Amount } from '@/base/decimal'
import { isSignedOut, type ApiResponse } from '@/services/envelope'
import { mainApi } from '@/services/mainApi'
import { mallApi } from '@/services/mallApi'

export interface Direction {
  title: string
  ratio: string
  placeholder: string
  maxLength?: number
  tooSmall: string
  insufficient: string
  question: string
  send: typeof mallApi.handleQz2App
  /** What the source holds at this moment; rejects when it cannot be had. */
  readBalance: () => Promise<Amount>
}

const now = { reload: true }

/** The two ways between shipping balance and gold. An amount counts in the currency of the balance that it leaves. */
export const directions: Record<'toGold' | 'toBalance', Direction> = {
  toGold: {
    title: 'goldRecharge.collectionToGold',
    ratio: 'goldRecharge.conversionRatio',
    placeholder: 'goldRecharge.enterRechargeAmount',
    maxLength: 10,
    tooSmall: 'goldRecharge.inputTooSmall',
    insufficient: 'goldRecharge.collectionBalanceInsufficient',
    question: 'goldRecharge.confirmConvertCollection',
    send: (body) => mallApi.handleQz2App(body),
    readBalance: async () => {
      const fund = known(await mainApi.queryByCollectionUserId({ param: {} }, now))
      return fund.fundBalance
    },
  },
  toBalance: {
    title: 'goldRecharge.goldToCollection',
    ratio: 'goldRecharge.conversionRatioGoldToCollection',
    placeholder: 'goldRecharge.enterRechargeAmount1',
    tooSmall: 'goldRecharge.enterValidAmount',
    insufficient: 'goldRecharge.goldBalanceInsufficient',
    question: 'goldRecharge.confirmConvertGold',
    send: (body) => mallApi.handleApp2Qz(body),
    readBalance: async () => known(await mallApi.queryByUserId({ param: {} }, now)).paymentAmount,
  },
}

function known<Data>({ success, data }: ApiResponse<Data>): Data {
  if (!success || !data) throw new Error('The balance did not load')
  return data
}

/** The text that says why an amount cannot be converted. */
export function refusalOf({ tooSmall, insufficient }: Direction, typed: string, balance: Amount) {
  const amount = parseAmount(typed)
  if (!amount || amount <= 1) return tooSmall
  if (amount > Number(balance || 0)) return insufficient
}

export interface Outcome {
  /** Whether money is known to have moved: by this try, or by an earlier one whose reply was lost. */
  moved: boolean
  reply?: ApiResponse
  /** The reply of this try was lost. */
  error?: unknown
}

/**
 * Converts amounts, each once. After a lost reply the source balance tells whether the money has moved. While that
 * is not certain, the next try looks first, and sends nothing if it has.
 */
export function createConverter({ send, readBalance }: Pick<Direction, 'send' | 'readBalance'>) {
  /** What the source holds once the conversion in doubt has taken effect. */
  let expected: number | undefined

  async function hasMoved() {
    if (expected === undefined || Number((await readBalance()) || 0) !== expected) return false
    expected = undefined
    return true
  }

  return async function convert(amount: number, balance: Amount): Promise<Outcome> {
    try {
      if (await hasMoved()) return { moved: true }
    } catch (error) {
      return { moved: false, error }
    }
    expected = subtraction(balance, amount)
    try {
      const reply = await send({ param: { changeAmount: amount, orderDetailRemark: '' } })
      expected = undefined
      return { moved: Boolean(reply.success), reply }
    } catch (error) {
      if (isSignedOut(error)) expected = undefined
      return { moved: await hasMoved().catch(() => false), error }
    }
  }
}
