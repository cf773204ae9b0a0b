/*
 * Compares the name with its simplified form and shows a warning with a convert button only if
 * they differ. It keeps no state: the button hands the converted name to the parent.
 */
import { StyleSheet, View } from 'react-native'

import { Press } from '@/components/Press'
import { colors, radius, space, type } from '@/components/style'
import { Txt } from '@/components/Txt'
import { useSimplified } from '@/components/useSimplified'
import { $t } from '@/i18n/language'

/** Offers to convert a name to simplified Chinese, since Alipay may reject names in traditional Chinese. */
export function SimplerName({ name, onChange }: { name: string; onChange: (name: string) => void }) {
  const simple = useSimplified()(name)
  // Also covers an empty name that converts to itself. After a conversion the parent passes the
  // new name back in, and the notice disappears once converting changes nothing more.
  if (simple === name) return null
  return (
    <View style={styles.notice}>
      <Txt style={styles.text}>{$t('message.traditionalNameMayFailAlipayWithdrawal')}</Txt>
      <Press small onPress={() => onChange(simple)}>
        <Txt style={styles.action}>{$t('actions.convertToSimplified')}</Txt>
      </Press>
    </View>
  )
}

const styles = StyleSheet.create({
  notice: { gap: space.s, padding: space.m, borderRadius: radius.m, backgroundColor: colors.warningSoft },
  text: { ...type.caption, color: colors.textSoft },
  action: { ...type.strong, color: colors.accent },
})
