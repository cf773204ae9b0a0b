import { StyleSheet } from 'react-native'

import { tpx } from '@/base/scale'
import { PrimaryButton } from '@/components/PrimaryButton'
import { useBusy } from '@/components/useBusy'
import { $t } from '@/i18n/language'

interface PayButtonProps {
  text: string
  isPaying: boolean
  disabled?: boolean
  onPress: () => Promise<unknown>
}

/** Ignores double taps, even if the payment ends immediately because its provider can't be opened. */
export function PayButton({ isPaying, onPress, ...button }: PayButtonProps) {
  const [, run] = useBusy()
  return (
    <PrimaryButton
      busy={isPaying}
      busyText={$t('common.paying')}
      style={styles.button}
      onPress={() => run(onPress)}
      {...button}
    />
  )
}

const styles = StyleSheet.create({ button: { minWidth: tpx(112) } })
