/*
 * Shows a row of sign-in buttons, each only if its flag in the configuration is set. WeChat and
 * LINE have sign-in functions of their own, while Google and Facebook share `signInWithProvider`;
 * all four run through the same `useBusy` runner. The last button signs nobody in but counts taps
 * towards a restart.
 */
import { useRef } from 'react'
import { Platform, StyleSheet, View } from 'react-native'

import { localStorage } from '@/base/storage'
import { Press } from '@/components/Press'
import { space } from '@/components/style'
import { useBusy } from '@/components/useBusy'
import { useScreenActiveCheck } from '@/components/useScreenActiveCheck'
import { appNativeConfig } from '@/config/site'
import { restartApp } from '@/platform/restartApp'
import { useAppSelector } from '@/store/hooks'
import { newLineLogin, newWechatLogin } from '@/utils/memberLogin'

import { LetterMark, ProviderMark } from './ProviderMark'
import { signInWithProvider, type ProviderName } from './providers'

const tapsToDeepPage = 5
const maxPauseMs = 1500

/**
 * Returns a handler for taps. Five quick taps restart the app with a single screen instead of tabs
 * (`src/app/onePage.ts`).
 */
function useDeepPageTaps() {
  // A ref keeps the count between renders, and changing it doesn't cause one.
  const taps = useRef({ count: 0, last: 0 })
  return () => {
    const now = Date.now()
    const { count, last } = taps.current
    // Taps at 0, 400, 800, 1200 and 1600 ms count from 1 to 5, and the fifth goes on to the
    // restart. A pause of exactly 1500 ms continues the series, one of 1501 ms starts again at 1.
    taps.current = { count: now - last > maxPauseMs ? 1 : count + 1, last: now }
    if (taps.current.count < tapsToDeepPage) return
    taps.current = { count: 0, last: 0 }
    // Has to be stored before the restart, or the app would start without finding it.
    localStorage.setItem('isDeepPage', '1')
    restartApp()
  }
}

/** Buttons to sign in with other services, such as WeChat. The settings of the build enable them. */
export function OtherSignIns() {
  const inReview = useAppSelector((state) => state.app.hidden)
  const tapDeepPage = useDeepPageTaps()
  const isScreenActive = useScreenActiveCheck()
  const [, run] = useBusy()
  // Stands below the hooks, since React needs the same hooks to run on each render.
  if (inReview) return null
  const config = appNativeConfig
  const open = (name: ProviderName) => run(() => signInWithProvider(name, isScreenActive))
  return (
    <View style={styles.row}>
      {config.isSupportWechatLogin ? (
        <Press label="WeChat" onPress={() => run(newWechatLogin)}>
          <ProviderMark name="wechat" />
        </Press>
      ) : null}
      {config.isSupportLineLogin ? (
        <Press label="LINE" onPress={() => run(newLineLogin)}>
          <ProviderMark name="line" />
        </Press>
      ) : null}
      {config.isSupportGoogleLogin ? (
        <Press label="Google" onPress={() => open('google')}>
          <ProviderMark name="google" />
        </Press>
      ) : null}
      {config.isSupportFacebookLogin && Platform.OS !== 'web' ? (
        <Press label="Facebook" onPress={() => open('facebook')}>
          <ProviderMark name="facebook" />
        </Press>
      ) : null}
      {config.isSupportDeepPageLogin ? (
        <Press onPress={tapDeepPage}>
          <LetterMark letter="D" />
        </Press>
      ) : null}
    </View>
  )
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', justifyContent: 'center', gap: space.l },
})
