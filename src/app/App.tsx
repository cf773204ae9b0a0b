import { useEffect, useState } from 'react'
import { Dimensions, Platform, StatusBar } from 'react-native'
import { SafeAreaProvider } from 'react-native-safe-area-context'
import { Provider } from 'react-redux'

import { MiniProgramScreen } from '@/components/MiniProgramScreen'
import { OverlayHosts } from '@/components/overlays/OverlayHosts'
import { hideSplash, holdSplash } from '@/platform/splash'
import { store } from '@/store/store'
import { appNotifyInit } from '@/utils/push'
import '@/utils/signInListeners'

import { initApp, hasStarted } from './initApp'
import { RootNavigator } from './RootNavigator'
import { StartView } from './StartView'
import { useInitOnReconnect } from './useInitOnReconnect'

export { prefetchRecords } from './initApp'

holdSplash()

// On the web there are no safe areas to measure. With known metrics, the first render need not wait for a measurement.
const browserWindow =
  Platform.OS === 'web'
    ? { frame: { x: 0, y: 0, ...Dimensions.get('window') }, insets: { top: 0, right: 0, bottom: 0, left: 0 } }
    : undefined

export function App() {
  const [ready, setReady] = useState(hasStarted)
  const [errorKey, setErrorKey] = useState<string>()

  const start = async () => {
    setErrorKey(undefined)
    if (await initApp()) return setReady(true)
    // Hides the splash screen, since the start view behind it shows the error.
    hideSplash()
    setErrorKey('messages.networkError')
  }

  useInitOnReconnect(start)
  useEffect(() => appNotifyInit()?.remove, [])
  useEffect(() => {
    // The first start runs on mount. An early start may have ended since the first render.
    // eslint-disable-next-line react-hooks/set-state-in-effect
    if (hasStarted()) setReady(true)
    else start()
  }, [])

  return (
    <SafeAreaProvider initialMetrics={browserWindow}>
      {/* Android: the status bar has white text by default, which is invisible on light screens. */}
      <StatusBar barStyle="dark-content" />
      <Provider store={store}>
        <OverlayHosts>
          {ready ? <RootNavigator restart={start} /> : <StartView errorKey={errorKey} retry={start} />}
          <MiniProgramScreen />
        </OverlayHosts>
      </Provider>
    </SafeAreaProvider>
  )
}
