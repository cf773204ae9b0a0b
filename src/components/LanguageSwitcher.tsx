/*
 * Offers three languages as buttons and names the current one below them. A press passes the code
 * to `showLanguage`. The component holds no state of its own and reads `currentLanguage()` during
 * each render, so the highlight moves only when it is rendered again.
 */
import { StyleSheet, View } from 'react-native'

import { currentLanguage, showLanguage } from '@/i18n/language'

import { Press } from './Press'
import { colors, radius, space, touchTarget, type } from './style'
import { Txt } from './Txt'

/**
 * Code for `showLanguage` and label of the button. The labels aren't translated, so members can
 * find their language whichever one is displayed.
 */
const languages = [
  ['zh-CN', '中文'],
  ['en', 'English'],
  ['zh-TW', '繁體中文'],
]
/**
 * Names for the line below the buttons. A code without an entry, such as "zh-TW", is shown there
 * as 繁體中文.
 */
const names: Record<string, string> = { 'zh-CN': '简体中文', en: 'English' }

/** Changes the language until the app is restarted; the member's stored choice stays. */
export function LanguageSwitcher() {
  const current = currentLanguage()
  return (
    <View style={styles.box}>
      <Txt style={type.subtitle}>语言切换 / Language Switch</Txt>
      <View style={styles.row}>
        {languages.map(([code, name]) => (
          <Press
            key={code}
            aria-selected={code === current}
            onPress={() => showLanguage(code)}
            style={[styles.button, code === current && styles.chosen]}
          >
            <Txt style={{ color: code === current ? colors.onAccent : colors.accent }}>{name}</Txt>
          </Press>
        ))}
      </View>
      <Txt style={type.body}>当前语言: {names[current] ?? '繁體中文'}</Txt>
    </View>
  )
}

const styles = StyleSheet.create({
  box: { padding: space.l, gap: space.m, borderRadius: radius.l, backgroundColor: colors.surface },
  row: { flexDirection: 'row', gap: space.s },
  button: {
    flex: 1,
    height: touchTarget,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: radius.m,
    borderWidth: 1,
    borderColor: colors.accent,
  },
  chosen: { backgroundColor: colors.accent },
})
