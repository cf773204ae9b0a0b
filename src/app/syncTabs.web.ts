import { $emit, $on } from '@/base/events'
import { endSession, hasToken, isTakenOver, joinSession, sessionMemberId } from '@/base/session'
import { restartApp } from '@/platform/restartApp'

/** Reloads addresses that were changed in another tab: a parcel must not go to a deleted one. */
function shareAddressBook() {
  const channel = new BroadcastChannel('address-book')
  let isReceiving = false
  $on('reload-address-list', () => {
    if (!isReceiving) channel.postMessage('changed')
  })
  channel.onmessage = () => {
    isReceiving = true
    $emit('reload-address-list')
    isReceiving = false
  }
}

/**
 * Browser tabs share one session: follows the sign-ins and sign-outs of the others, and calls `loadMember` after a
 * sign-in. If another member has signed in, the tab reloads, since its content belongs to the former one.
 */
export function syncTabs(loadMember: () => void) {
  let timer: ReturnType<typeof setTimeout> | undefined
  const syncSession = () => {
    if (isTakenOver()) return void restartApp()
    if (joinSession()) return loadMember()
    if (!sessionMemberId() || hasToken()) return
    endSession({ isExpired: true })
    $emit('user-logout')
  }
  window.addEventListener('storage', () => {
    // A sign-in removes the old tokens before it stores the new ones: wait until all is written.
    clearTimeout(timer)
    timer = setTimeout(syncSession, 300)
  })
  if ('BroadcastChannel' in window) shareAddressBook()
}
