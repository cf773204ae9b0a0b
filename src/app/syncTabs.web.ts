import { $emit, $on } from '@/base/events'
import { endSession, hasToken, isTakenOver, joinSession, sessionMemberId } from '@/base/session'
import { restartApp } from '@/platform/restartApp'

/** Reloads the address list when another browser tab has changed it, so that no parcel is sent to a deleted address. */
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
 * Applies the sign-ins and sign-outs of other browser tabs, which share the session. Calls `loadMember` after a
 * sign-in. If another member has signed in, the tab reloads, since its content belongs to the former member.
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
    // A sign-in removes the old tokens before it stores the new ones. The delay skips the state in between.
    clearTimeout(timer)
    timer = setTimeout(syncSession, 300)
  })
  if ('BroadcastChannel' in window) shareAddressBook()
}
