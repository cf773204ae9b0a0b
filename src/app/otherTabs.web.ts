import { $emit } from '@/base/events'
import { endSession, hasToken, isTakenOver, joinSession, sessionOwner } from '@/base/session'
import { restartApp } from '@/platform/restartApp'

/**
 * All tabs of a browser share one sign-in. Where another member has signed in, this one starts anew: what it shows
 * and what was typed here belongs to the former. Where the member has signed out, he has here, too, and where he has
 * signed in, `loadMember` makes him known here: without his code, his goods would go to the warehouse under no name.
 */
export function followOtherTabs(loadMember: () => void) {
  let settling: ReturnType<typeof setTimeout> | undefined
  const follow = () => {
    if (isTakenOver()) return void restartApp()
    if (joinSession()) return loadMember()
    if (!sessionOwner() || hasToken()) return
    endSession({ isExpired: true })
    $emit('user-logout')
  }
  window.addEventListener('storage', () => {
    // A sign-in first takes the former tokens away: what holds is known once all is written.
    clearTimeout(settling)
    settling = setTimeout(follow, 300)
  })
}
