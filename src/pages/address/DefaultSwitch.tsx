import { Platform, Switch } from 'react-native'

import { colors } from '@/components/style'

interface DefaultSwitchProps {
  label: string
  value: boolean
  disabled?: boolean
  onChange: (on: boolean) => void
}

/** Makes an address the one that orders start with. */
export const DefaultSwitch = ({ label, value, disabled, onChange }: DefaultSwitchProps) => (
  <Switch
    aria-label={label}
    value={value}
    disabled={disabled}
    onValueChange={onChange}
    trackColor={{ false: colors.line, true: colors.accent }}
    thumbColor={colors.surface}
    // The page has a colour of its own for a switch that is on.
    {...(Platform.OS === 'web' && { activeThumbColor: colors.surface })}
  />
)
