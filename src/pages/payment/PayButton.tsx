import { StyleSheet } from 'react-native'

import { tpx } from '@/base/scale'
import { Press } from '@/components/Press'
import { colors, radius, space, touchTarget, type } from '@/components/style'
import { Txt } from '@/components/Txt'
import { $t } from '@/i18n/language'

interface PayButtonProps {
  text: string
  isPaying: boolean
  disabled?: boolean
  onPress: () => void
}

export const PayButton = ({ text, isPaying, disabled, onPress }: PayButtonProps) => (
  <Press disabled={isPaying || disabled} aria-busy={isPaying} onPress={onPress} style={styles.button}>
    <Txt style={styles.text}>{isPaying ? $t('common.paying') : text}</Txt>
  </Press>
)

const styles = StyleSheet.create({
  button: {
    minWidth: tpx(112),
    minHeight: touchTarget,
    alignItems: 'center',
    justifyContent: 'center',
    paddingHorizontal: space.l,
    borderRadius: radius.pill,
    backgroundColor: colors.accent,
  },
  text: { ...type.button, color: colors.onAccent },
})
