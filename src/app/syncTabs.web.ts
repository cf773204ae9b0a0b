import { $emit, $on } from '@/base/events'
import { endSession, hasToken, isTakenOver, joinSession, sessionMemberId } from '@/base/session'
import { restartApp } from '@/platform/restartApp'

/** A parcel must not go to an address that was corrected or deleted in another tab. */
function shareAddressBook() {
  const tabs = new BroadcastChannel('address-book')
  let isHeard = false
  $on('reload-address-list', () => {
    if (!isHeard) tabs.postMessage('changed')
  })
  tabs.onmessage = () => {
    isHeard = true
    $emit('reload-address-list')
    isHeard = false
  }
}

/**
 * All tabs of a browser share one sign-in. Where another member has signed in, this one starts anew: what it shows
 * and what was typed here belongs to the former. Where the member has signed out, he has here, too, and where he has
 * signed in, `loadMember` makes him known here: without his code, his goods would go to the warehouse under no name.
 */
export function syncTabs(loadMember: () => void) {
  let settling: ReturnType<typeof setTimeout> | undefined
  const follow = () => {
    if (isTakenOver()) return void restartApp()
    if (joinSession()) return loadMember()
    if (!sessionMemberId() || hasToken()) return
    endSession({ isExpired: true })
    $emit('user-logout')
  }
  window.addEventListener('storage', () => {
    // A sign-in first takes the former tokens away: what holds is known once all is written.
    clearTimeout(settling)
    settling = setTimeout(follow, 300)
  })
  if ('BroadcastChannel' in window) shareAddressBook()
}
