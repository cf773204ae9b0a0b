/*
 * Shows a row of round buttons for the sign-in services that the app's configuration switches on.
 * Each button starts its login helper or opens a screen, except the one marked "D", which reacts
 * only to a run of quick taps and then restarts the app with a stored flag. Facebook also depends
 * on the platform and is left out on the web. The whole row disappears while the app state's
 * `hidden` flag is set.
 */
import { useRef, type ReactNode } from 'react'
import { Platform, StyleSheet, View } from 'react-native'

import { tpx } from '@/base/scale'
import { localStorage } from '@/base/storage'
import { Picture } from '@/components/Picture'
import { Press } from '@/components/Press'
import { colors, space } from '@/components/style'
import { Txt } from '@/components/Txt'
import { loadImage } from '@/config/images'
import { appNativeConfig } from '@/config/site'
import { restartApp } from '@/platform/restartApp'
import { useAppState } from '@/store/useAppState'
import { newGoogleLogin, newLineLogin, newWechatLogin } from '@/utils/memberLogin'
import { navigationService } from '@/utils/navigationService'

const tapsToDeepPage = 5
/**
 * The longest gap in milliseconds between two taps of one run. It applies to each gap, not to the
 * run as a whole.
 */
const longestPause = 1500

/** Five quick taps lead to the client's one-page form. */
function useDeepPageTaps() {
  // A ref, because the count must survive renders but is never displayed, so a tap needn't cause a
  // render.
  const taps = useRef({ count: 0, last: 0 })
  return () => {
    const now = Date.now()
    const { count, last } = taps.current
    // A gap above the limit starts again at 1, since the late tap is itself the first of a new
    // run. Taps at 0, 1000 and 2500 ms count 1, 2, 3, because a gap of exactly 1500 still belongs;
    // a next tap at 4100 counts 1.
    taps.current = { count: now - last > longestPause ? 1 : count + 1, last: now }
    if (taps.current.count < tapsToDeepPage) return
    // Reset before the restart, so a further tap starts a new run instead of triggering this
    // again.
    taps.current = { count: 0, last: 0 }
    // The flag has to be stored before the restart, because it is what carries the choice over to
    // the next start.
    localStorage.setItem('isDeepPage', '1')
    restartApp()
  }
}

/** Sign-in with the accounts of other services, as far as this build has them. */
export function OtherSignIns() {
  const inReview = useAppState((state) => state.app.hidden)
  const tapDeepPage = useDeepPageTaps()
  // Must stay below the hooks: they have to run on each render in the same order, even if nothing
  // is shown.
  if (inReview) return null
  const has = appNativeConfig
  const picture = (name: string) => <Picture source={loadImage(name)} fit="contain" style={styles.picture} />
  return (
    <View style={styles.row}>
      {has.isSupportWechatLogin ? (
        <Round label="WeChat" onPress={newWechatLogin}>
          {picture('wechat')}
        </Round>
      ) : null}
      {has.isSupportLineLogin ? (
        <Round label="LINE" onPress={() => newLineLogin()}>
          {picture('line')}
        </Round>
      ) : null}
      {has.isSupportGoogleLogin ? (
        <Round label="Google" onPress={newGoogleLogin}>
          {picture('google')}
        </Round>
      ) : null}
      {has.isSupportFacebookLogin && Platform.OS !== 'web' ? (
        <Round label="Facebook" blue onPress={() => navigationService.navigate('FacebookLogin')}>
          <Txt style={styles.letter}>f</Txt>
        </Round>
      ) : null}
      {has.isSupportDeepPageLogin ? (
        <Round blue onPress={tapDeepPage}>
          <Txt style={styles.letter}>D</Txt>
        </Round>
      ) : null}
    </View>
  )
}

interface RoundProps {
  /**
   * Read out for buttons that contain only a picture or a letter.
   */
  label?: string
  blue?: boolean
  onPress: () => void
  children: ReactNode
}

/**
 * Calls `onPress` without arguments, so the press event never reaches login functions that are
 * passed in directly.
 */
const Round = ({ label, blue, onPress, children }: RoundProps) => (
  <Press label={label} onPress={() => onPress()} style={[styles.round, blue && styles.blue]}>
    {children}
  </Press>
)

const styles = StyleSheet.create({
  row: { flexDirection: 'row', justifyContent: 'center', gap: space.l },
  round: {
    width: tpx(44),
    height: tpx(44),
    alignItems: 'center',
    justifyContent: 'center',
    overflow: 'hidden',
    borderRadius: tpx(22),
  },
  blue: { backgroundColor: '#1877F2' },
  picture: { width: '100%', height: '100%' },
  letter: { color: colors.onAccent, fontSize: tpx(20), fontWeight: '700' },
})
