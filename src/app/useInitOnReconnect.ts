import NetInfo from '@react-native-community/netinfo'
import { useEffect, useRef } from 'react'

// Whether a network is there is enough; otherwise phones ask a foreign server every minute.
NetInfo.configure({ reachabilityShouldRun: () => false })

/** Runs the start once more when the network comes back after a start without it. */
export function useInitOnReconnect(start: () => void) {
  const latest = useRef(start)
  useEffect(() => {
    latest.current = start
  })

  useEffect(() => {
    let startedOnline: boolean | undefined
    const stop = NetInfo.addEventListener(({ isConnected }) => {
      // The first report of a phone may be "not known yet", which is not offline.
      if (isConnected === null) return
      startedOnline ??= isConnected
      if (startedOnline || !isConnected) return
      startedOnline = true
      latest.current()
    })
    return stop
  }, [])
}
