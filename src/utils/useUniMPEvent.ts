/*
 * Connects a component to the events of mini programs through an object that holds at most one
 * subscription. An effect starts it if `autoInit` is set, and stops it on unmount or before a
 * changed listener or event type takes over. A failed start ends in a console warning, not in a
 * rejection.
 */
import { useEffect, useState } from 'react'
import { Platform, type EventSubscription } from 'react-native'

import { findMiniPrograms, listenToMiniPrograms } from '@/platform/miniProgram'

type Listener = (event: any) => void

interface Session {
  subscription?: EventSubscription
}

/** Manages one subscription to the events of mini programs. */
function createMiniProgramListener() {
  // The current subscription. `stop` and `start` may replace it while `registerEvents` is pending.
  let current: Session | undefined

  return {
    isInitialized: () => Boolean(current),
    async start(eventType: string, listener: Listener) {
      if (current) return console.warn('UniMP event listener already initialized')
      const session: Session = {}
      current = session
      try {
        const runtime = findMiniPrograms()
        if (!runtime) throw new Error('this build has no mini programs')
        if (Platform.OS === 'android') await runtime.registerEvents()
        // If `stop` ran during the wait, subscribing now would leave a subscription that nothing
        // removes.
        if (current === session) session.subscription = listenToMiniPrograms(runtime, eventType, listener)
      } catch (error) {
        // A late failure must not discard the session of a newer `start`.
        if (current === session) current = undefined
        console.warn('Failed to initialize UniMP event listener:', String(error))
      }
    },
    stop() {
      current?.subscription?.remove()
      current = undefined
    },
  }
}

/** Listens to events of mini programs while mounted. */
export function useUniMPEvent(
  listener: Listener,
  { eventType = '*', autoInit = true }: { eventType?: string; autoInit?: boolean } = {},
) {
  const [events] = useState(createMiniProgramListener)
  // Callers should pass a stable `listener`, since an inline function would resubscribe after
  // every render.
  useEffect(() => {
    if (autoInit) events.start(eventType, listener)
    return events.stop
  }, [events, autoInit, eventType, listener])
  return {
    initEventListener: () => events.start(eventType, listener),
    cleanup: events.stop,
    isInitialized: events.isInitialized(),
  }
}
