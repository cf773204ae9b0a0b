import { $emit, $on } from '@/base/events'
import { endSession, hasToken, isTakenOver, joinSession, sessionMemberId } from '@/base/session'
import { restartApp } from '@/platform/restartApp'

/** Reloads addresses that were changed in another tab: a parcel must not go to a deleted one. */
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
 * Browser tabs share one session: follows the sign-ins and sign-outs of the others, and calls `loadMember` after a
 * sign-in. If another member has signed in, the tab reloads, since its content belongs to the former one.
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
    // A sign-in removes the old tokens before it stores the new ones: wait until all is written.
    clearTimeout(settling)
    settling = setTimeout(follow, 300)
  })
  if ('BroadcastChannel' in window) shareAddressBook()
}
