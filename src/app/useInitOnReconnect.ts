import NetInfo from '@react-native-community/netinfo'
import { useEffect, useRef } from 'react'

// Turns off the connection test, for which native apps send a request to a third-party server every minute.
NetInfo.configure({ reachabilityShouldRun: () => false })

/** Retries a start that failed offline, once the device is online. */
export function useInitOnReconnect(start: () => void) {
  const latest = useRef(start)
  useEffect(() => {
    latest.current = start
  })

  useEffect(() => {
    let startedOnline: boolean | undefined
    const stop = NetInfo.addEventListener(({ isConnected }) => {
      // Native: `isConnected` of the first event may be `null`, which means unknown.
      if (isConnected === null) return
      startedOnline ??= isConnected
      if (startedOnline || !isConnected) return
      startedOnline = true
      latest.current()
    })
    return stop
  }, [])
}
