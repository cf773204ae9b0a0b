import { $emit } from '@/base/events'
import { requireSameSession } from '@/base/session'
import { pollWhileInFlight } from '@/base/pendingRequests'
import { $t } from '@/i18n/language'

const untilAWord = 1000
/** Then nothing is on its way any more. */
const longestWait = 60_000

/**
 * Looks until a request that may still be on its way has been answered; false when nothing has come of it. The member
 * reads why that takes so long.
 */
export async function waitForOutcome<Found>(
  mark: string,
  look: () => Promise<Found>,
  textKey = 'messages.checkingAddition',
): Promise<Found> {
  const text = $t(textKey)
  const timer = setTimeout(() => $emit('PAGE_TOAST_SHOW', { text, duration: longestWait }), untilAWord)
  try {
    return await requireSameSession(pollWhileInFlight(mark, look))
  } finally {
    clearTimeout(timer)
    $emit('PAGE_TOAST_SAID', text)
  }
}
