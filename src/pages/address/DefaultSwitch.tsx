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

/** Makes an address the one that orders start with. */
export function DefaultSwitch({ label, value, disabled, onChange }: DefaultSwitchProps) {
  const isOff = use(FormBusyContext) || disabled
  useKeptFocus(isOff)
  return (
    <Switch
      // Phones hand a switch on as it is: `aria-label` means nothing there.
      accessibilityLabel={label}
      value={value}
      disabled={isOff}
      onValueChange={isOff ? undefined : onChange}
      trackColor={{ false: colors.line, true: colors.accent }}
      thumbColor={colors.surface}
      // The page has a colour of its own for a switch that is on.
      {...(Platform.OS === 'web' && { activeThumbColor: colors.surface, 'aria-disabled': isOff })}
      // An iPhone's own switch stays at the upper or left edge, whatever its row says.
      style={styles.switch}
    />
  )
}

const styles = StyleSheet.create({ switch: { alignSelf: 'auto' } })
