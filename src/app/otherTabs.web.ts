import { $emit } from '@/base/events'
import { endSession, hasToken, isTakenOver, sessionOwner } from '@/base/session'
import { restartApp } from '@/platform/restartApp'

/**
 * All tabs of a browser share one sign-in. Where another member has signed in, this one starts anew: what it shows
 * and what was typed here belongs to the former. Where the member has signed out, he has here, too.
 */
export function followOtherTabs() {
  window.addEventListener('storage', () => {
    if (isTakenOver()) return void restartApp()
    if (!sessionOwner() || hasToken()) return
    endSession({ isExpired: true })
    $emit('user-logout')
  })
}
