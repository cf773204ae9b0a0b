/*
 * Shows phone visitors a bar that leads to the app download, and renders nothing in other
 * browsers. The user agent decides the platform, the platform decides the link and the wording,
 * and a press hands that link to `downloadApp`. Whether the bar was closed is kept in component
 * state only, so it appears again when the component is mounted anew.
 */
import { useState } from 'react'
import { StyleSheet, View } from 'react-native'

import { androidDownloadUrl, iosDownloadUrl } from '@/config/site'
import { $t } from '@/i18n/language'
import { downloadApp } from '@/utils/navigation'

import { Press } from './Press'
import { colors, radius, shadow, space, touchTarget, type } from './style'
import { Txt } from './Txt'

export interface AppDownloadBarProps {
  /**
   * Replaces the configured download link for Android. An empty string counts as not given.
   */
  androidUrl?: string
  iosUrl?: string
  showCloseButton?: boolean
  onClose?: () => void
}

/**
 * Tests for Apple devices first, then for Android. Any other agent gives undefined, which leaves
 * the bar without a link and so hides it.
 */
function phoneOf(agent: string) {
  if (/iphone|ipad|ipod/i.test(agent)) return 'ios'
  return /android/i.test(agent) ? 'android' : undefined
}

/** Invites visitors on phones to install the app. */
export function AppDownloadBar({ androidUrl, iosUrl, showCloseButton = true, onClose }: AppDownloadBarProps) {
  const [closed, setClosed] = useState(false)
  const phone = phoneOf(navigator.userAgent)
  // `||` instead of `??` makes an empty URL fall back to the configured one as well. Without a
  // recognised phone, the `&&` yields undefined and the check below ends the render.
  const link = phone === 'ios' ? iosUrl || iosDownloadUrl : phone && (androidUrl || androidDownloadUrl)
  if (closed || !link) return null

  // The bar hides itself before it tells the parent, so it also closes if no `onClose` is given.
  const close = () => {
    setClosed(true)
    onClose?.()
  }

  return (
    <View style={styles.bar}>
      <Press onPress={() => downloadApp(link)} style={styles.invitation}>
        <View style={styles.text}>
          <Txt style={type.strong}>
            {$t(phone === 'ios' ? 'actions.downloadIOSApp' : 'actions.downloadAndroidApp')}
          </Txt>
          <Txt style={styles.hint}>{$t('actions.clickToDownload')}</Txt>
        </View>
        <View style={styles.button}>
          <Txt style={styles.buttonText}>{$t('actions.downloadNow')}</Txt>
        </View>
      </Press>
      {showCloseButton ? (
        <Press small label={$t('actions.close')} onPress={close} style={styles.close}>
          <Txt style={type.title}>×</Txt>
        </Press>
      ) : null}
    </View>
  )
}

const styles = StyleSheet.create({
  bar: {
    zIndex: 1,
    flexDirection: 'row',
    alignItems: 'center',
    paddingHorizontal: space.l,
    borderBottomWidth: 1,
    borderColor: colors.line,
    backgroundColor: colors.surface,
    ...shadow.card,
  },
  invitation: {
    flex: 1,
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.m,
    minHeight: touchTarget + space.m,
  },
  text: { flex: 1 },
  hint: { ...type.caption, color: colors.textSoft },
  button: {
    paddingHorizontal: space.l,
    paddingVertical: space.s,
    borderRadius: radius.pill,
    backgroundColor: colors.accent,
  },
  buttonText: { ...type.caption, color: colors.onAccent },
  close: { paddingLeft: space.m },
})
