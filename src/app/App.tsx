import { useEffect, useState } from 'react'
import { SafeAreaProvider } from 'react-native-safe-area-context'
import { Provider } from 'react-redux'

import { MiniProgramScreen } from '@/components/MiniProgramScreen'
import { OverlayHosts } from '@/components/overlays/OverlayHosts'
import { holdSplash } from '@/platform/splash'
import { store } from '@/store/store'
import { appNotifyInit } from '@/utils/push'
import '@/utils/signInListeners'

import { initApp } from './initApp'
import { RootNavigator } from './RootNavigator'
import { StartView } from './StartView'
import { useInitOnReconnect } from './useInitOnReconnect'

holdSplash()

export function App() {
  const [ready, setReady] = useState(false)
  const [failed, setFailed] = useState(false)

  const start = async () => {
    setFailed(false)
    const isReady = await initApp()
    if (isReady) setReady(true)
    else setFailed(true)
  }

  useInitOnReconnect(start)
  useEffect(() => appNotifyInit()?.remove, [])
  useEffect(() => {
    // The first start belongs to the first time the root is shown.
    // eslint-disable-next-line react-hooks/set-state-in-effect
    start()
  }, [])

  return (
    <SafeAreaProvider>
      <Provider store={store}>
        <OverlayHosts>
          {ready ? <RootNavigator restart={start} /> : <StartView failed={failed} retry={start} />}
          <MiniProgramScreen />
        </OverlayHosts>
      </Provider>
    </SafeAreaProvider>
  )
}
