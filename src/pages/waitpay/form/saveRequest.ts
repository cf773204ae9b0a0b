import { simplified } from '@/base/chineseScript'
import { inThisSession, SessionChanged } from '@/base/session'
import { findMark, markSent, removeMark } from '@/base/underWay'
import { $t } from '@/i18n/language'
import { isSignedOut } from '@/services/envelope'
import { mallApi } from '@/services/mallApi'
import type { WaitPayOrder, WaitPayOrderSaveParam } from '@/services/mallApi/types'
import { failureText } from '@/utils/failures'
import { showAlert } from '@/utils/messages'
import { askToSignIn } from '@/utils/signInAgain'

/** `unknown`: the line broke, and what has become of the request could not be found out. */
export type Filing = { outcome: 'filed' } | { outcome: 'unknown' } | { outcome: 'refused'; reason: unknown }

/** Equal for requests of the same thing. The back end may answer in the other Chinese script. */
const traceOf = ({ itemLink, itemTitle, waitPayMoney, waitPayPicLink }: Partial<WaitPayOrder>) =>
  JSON.stringify([
    itemLink?.trim(),
    simplified(itemTitle).trim(),
    Number(waitPayMoney),
    simplified(waitPayPicLink).trim(),
  ])

async function newestRequests(orderSource: string): Promise<WaitPayOrder[]> {
  const reply = await mallApi.queryWaitPayOrderList({ param: { pageNo: 1, pageSize: 10, orderSource } })
  if (!reply.success) throw reply
  return reply.data?.dataList ?? []
}

/**
 * Files a purchase request, and never a second time for one try of the member: a lost answer is looked up in the list
 * of requests. The same item may well be asked for twice, so only a row that was not there before counts.
 */
export async function saveRequest(request: WaitPayOrderSaveParam): Promise<Filing> {
  const trace = traceOf(request)
  const name = `purchase request ${trace}`
  // The newest requests from before an attempt whose answer nobody has heard.
  const doubt = findMark<string[]>(name)?.note
  let known: string[]
  const isThere = async () => {
    const rows = await newestRequests(request.orderSource)
    const found = rows.some((row) => !known.includes(String(row.id)) && traceOf(row) === trace)
    if (found) removeMark(name)
    return found
  }
  try {
    known = doubt ?? (await newestRequests(request.orderSource)).map(({ id }) => String(id))
    if (doubt && (await isThere())) return { outcome: 'filed' }
  } catch (reason) {
    return doubt && !isSignedOut(reason) ? { outcome: 'unknown' } : { outcome: 'refused', reason }
  }

  markSent(name, known)
  try {
    const reply = await inThisSession(mallApi.saveWaitPayOrder({ param: request }))
    removeMark(name)
    return reply.success ? { outcome: 'filed' } : { outcome: 'refused', reason: reply }
  } catch (reason) {
    if (isSignedOut(reason)) return { outcome: 'refused', reason }
    console.warn('The answer to a purchase request was lost:', String(reason))
    return isThere().then(
      (found) => (found ? { outcome: 'filed' } : { outcome: 'refused', reason }),
      () => ({ outcome: 'unknown' }),
    )
  }
}

/** Tells the member what has become of a request, and where to go from there. */
export function tellFiling(filing: Filing, ways: { back: () => void; openList: () => void }) {
  if (filing.outcome === 'filed') {
    showAlert($t('waitPay.applyClientBuySuccess'), $t('WaitPay.applyClientBuySuccessTip1'), [
      { text: $t('actions.back'), onPress: ways.back },
      { text: $t('actions.viewOrderList'), onPress: ways.openList },
    ])
  } else if (filing.outcome === 'unknown') {
    showAlert($t('common.alert.prompt'), $t('messages.orderUnconfirmed'))
  } else if (isSignedOut(filing.reason)) {
    askToSignIn()
  } else if (!(filing.reason instanceof SessionChanged)) {
    showAlert($t('waitPay.applyClientBuyFail'), failureText(filing.reason, 'waitPay.applyClientBuyFailTip'))
  }
}
