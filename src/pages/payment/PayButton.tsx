import { StyleSheet } from 'react-native'

import { tpx } from '@/base/scale'
import { MainButton } from '@/components/MainButton'
import { $t } from '@/i18n/language'

interface PayButtonProps {
  text: string
  isPaying: boolean
  disabled?: boolean
  onPress: () => void
}

export const PayButton = ({ isPaying, ...button }: PayButtonProps) => (
  <MainButton busy={isPaying} busyText={$t('common.paying')} style={styles.button} {...button} />
)

const styles = StyleSheet.create({ button: { minWidth: tpx(112) } })
