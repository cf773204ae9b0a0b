/*
 * Fills the area behind the sign-in with a tint and, on top of it, either the page design named in
 * the configuration or a plain greeting. The design receives the height of the status bar as data,
 * so it can leave room for it. The greeting needs no such data and takes the shop's title from the
 * store.
 */
import { StyleSheet, View } from 'react-native'
import { useSafeAreaInsets } from 'react-native-safe-area-context'

import { tpx, transStatusBarHeight } from '@/base/scale'
import { colors, space, type } from '@/components/style'
import { Txt } from '@/components/Txt'
import { LinearGradient } from '@/components/visual/LinearGradient'
import { baseConfig } from '@/config/branding'
import { $t } from '@/i18n/language'
import { NativePageRender } from '@/lowcode/NativePageRender'
import { useAppSelector } from '@/store/hooks'

/** Background of the sign-in screen: a page design of the shop, or a plain welcome. */
export function LoginBackground() {
  const { top } = useSafeAreaInsets()
  const statusBar = transStatusBarHeight(top)
  // An empty key counts as no design, so `Welcome` appears instead.
  const design = baseConfig.pageKeysConfig.loginBg
  return (
    <View style={styles.ground}>
      <LinearGradient colors={['#DDE6FB', colors.page]} style={styles.tint} />
      {design ? (
        <NativePageRender
          url={design}
          isSaveCache
          isScrollWrap={false}
          bindData={{ common: { statusBar } }}
        />
      ) : (
        <Welcome />
      )}
    </View>
  )
}

function Welcome() {
  // An empty title is replaced as well as a missing one, because the fallback below uses `||`.
  const title = useAppSelector((state) => state.app.shopInfor.title)
  return (
    <View style={styles.welcome}>
      <Txt style={styles.hello}>Hello！</Txt>
      <Txt style={styles.name}>
        {$t('messages.welcomeTo{appName}', { appName: title || $t('text.appName') })}
      </Txt>
    </View>
  )
}

/**
 * `pointerEvents: 'none'` on the ground also covers its children, so not even a design with
 * buttons can catch touches.
 */
const styles = StyleSheet.create({
  ground: { ...StyleSheet.absoluteFill, overflow: 'hidden', pointerEvents: 'none' },
  tint: { position: 'absolute', top: 0, left: 0, right: 0, height: tpx(200) },
  welcome: { marginTop: tpx(92), paddingHorizontal: space.xl },
  hello: type.figure,
  name: { ...type.subtitle, color: colors.textSoft },
})
