import { $emit, $on, type Events } from '@/base/events'
import { endSession, hasToken, isTakenOver, joinSession, sessionMemberId } from '@/base/session'
import { restartApp } from '@/platform/restartApp'

/**
 * Sends changes of addresses and new orders to the other browser tabs, so that no parcel is sent to a deleted address or
 * stays selected after it was ordered.
 */
function shareChanges() {
  const channel = new BroadcastChannel('changes')
  let isReceiving = false
  const share = (order?: Events['parcels-deselected']) => {
    if (!isReceiving) channel.postMessage(order)
  }
  $on('reload-address-list', () => share())
  $on('parcels-deselected', (change) => change?.isOrdered && share(change))
  channel.onmessage = ({ data: order }: MessageEvent<Events['parcels-deselected'] | undefined>) => {
    isReceiving = true
    if (order) $emit('parcels-deselected', order)
    else $emit('reload-address-list')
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
  if ('BroadcastChannel' in window) shareChanges()
}
