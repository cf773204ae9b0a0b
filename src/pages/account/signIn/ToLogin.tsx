/*
 * Shows a centred line with a question, the optional `prefix` and the underlined words that invite
 * to sign in. The whole line reacts to a press, not just the underlined part, and the caller
 * decides where it leads.
 */
import { StyleSheet } from 'react-native'

import { Press } from '@/components/Press'
import { colors, type } from '@/components/style'
import { Txt } from '@/components/Txt'
import { $t } from '@/i18n/language'

/** Link from the registration to the sign-in. */
export const ToLogin = ({ prefix = '', onPress }: { prefix?: string; onPress: () => void }) => (
  <Press small role="link" onPress={onPress} style={styles.link}>
    <Txt style={styles.text}>
      {$t('messages.alreadyHaveAccount')}
      {prefix} <Txt style={styles.way}>{$t('actions.loginNow')}</Txt>
    </Txt>
  </Press>
)

const styles = StyleSheet.create({
  link: { alignSelf: 'center' },
  text: { ...type.body, color: colors.textSoft },
  way: { ...type.strong, color: colors.accent, textDecorationLine: 'underline' },
})
