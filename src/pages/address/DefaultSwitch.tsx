import { use } from 'react'
import { Platform, StyleSheet, Switch } from 'react-native'

import { FormBusyContext } from '@/components/form/FormBusyContext'
import { colors } from '@/components/style'
import { useKeptFocus } from '@/components/useKeptFocus'

interface DefaultSwitchProps {
  label: string
  value: boolean
  disabled?: boolean
  onChange: (on: boolean) => void
}

/** Switch that makes an address, or the buyer of an invoice, the default one. */
export function DefaultSwitch({ label, value, disabled, onChange }: DefaultSwitchProps) {
  const isDisabled = use(FormBusyContext) || disabled
  useKeptFocus(isDisabled)
  return (
    <Switch
      // Native: `Switch` ignores `aria-label`.
      accessibilityLabel={label}
      value={value}
      disabled={isDisabled}
      onValueChange={isDisabled ? undefined : onChange}
      trackColor={{ false: colors.line, true: colors.accent }}
      thumbColor={colors.surface}
      // Web: the thumb has a separate colour while the switch is on.
      {...(Platform.OS === 'web' && { activeThumbColor: colors.surface, 'aria-disabled': isDisabled })}
      // iOS: `Switch` ignores the alignment of its row by default.
      style={styles.switch}
    />
  )
}

const styles = StyleSheet.create({ switch: { alignSelf: 'auto' } })
