import { $emit } from '@/base/events'
import { requireSameSession } from '@/base/session'
import { pollWhileInFlight } from '@/base/pendingRequests'
import { $t } from '@/i18n/language'

const toastDelayMs = 1000
/** After a minute, no request is in flight any more. */
const timeoutMs = 60_000

/**
 * Polls until the outcome of a pending request is known; returns `false` if it had no effect. After a second, a toast
 * shows the member why they are waiting.
 */
export async function waitForOutcome<Found>(
  key: string,
  check: () => Promise<Found>,
  textKey = 'messages.checkingAddition',
): Promise<Found> {
  const text = $t(textKey)
  const timer = setTimeout(() => $emit('PAGE_TOAST_SHOW', { text, duration: timeoutMs }), toastDelayMs)
  try {
    return await requireSameSession(pollWhileInFlight(key, check))
  } finally {
    clearTimeout(timer)
    $emit('PAGE_TOAST_SAID', text)
  }
}
